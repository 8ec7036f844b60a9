// The other players of the server. They never change and never act.
#include <bit>
#include "server/kit.h"
#include "server/tree.h"

namespace server {

// Stranger n has the uid firstUid + n, with n from 1, so firstUid itself belongs to none of them.
constexpr Id firstUid = 2000500;

// Numbers count from 1 and the 24 names repeat, so 25 is called like 1. The unsigned remainder
// keeps the index in range even for 0.
std::string unionName(Id number) {
    constexpr const char* names[] = {"听雨楼", "青云会", "不散席", "松风阁", "一壶春", "明镜堂", "及第社", "半山居",
                                     "同舟盟", "望江亭", "晒书台", "长乐坊", "枕石斋", "观潮会", "半日闲", "采薇堂",
                                     "三余社", "流觞亭", "卧雪庐", "问月楼", "四时春", "扫花坞", "知鱼桥", "百川会"};
    return names[static_cast<std::size_t>(number - 1) % std::size(names)];
}

// The reverse of `club` in stranger(): numbers that lie unions + 1 apart share a club. Seat 0 is
// the stranger whose number is `club` itself, and each further seat is one round later.
Id unionMember(Id club, Id seat) { return club + (unions + 1) * seat; }

/// No two of the first 385 are called alike.
static std::string nameOf(Id number, Id sex) {
    constexpr const char* families[] = {"柳", "萧", "苏", "韩", "叶", "秦", "白", "程", "宋", "楚", "欧阳"};
    constexpr const char* men[] = {"长风", "怀瑾", "子昂", "不器", "远山", "三省", "东篱", "知白", "藏锋",
                                   "临川", "问津", "听松", "见微", "慎独", "若谷", "行简", "砚田", "折桂",
                                   "望岳", "抱朴", "无咎", "九思", "停云", "掬月", "扫叶", "鸣皋", "观棋",
                                   "采石", "枕流", "漱石", "负笈", "秉烛", "弄潮", "种玉", "归帆"};
    constexpr const char* women[] = {"听荷", "若兰", "照影", "采薇", "晚晴", "小荷", "南枝", "拂柳", "问月",
                                     "踏雪", "拈花", "煮茶", "听雪", "折梅", "望春", "倚竹", "浣纱", "含烟",
                                     "凝霜", "临溪", "簪菊", "吟秋", "画眉", "织云", "惜时", "素笺", "点翠",
                                     "栖霞", "流萤", "抚琴", "寻芳", "待月", "扶桑", "忘忧", "采莲"};
    // 11 families and blocks of 7 given names have no common factor, so 77 numbers pass before a
    // pair would repeat, and then the next of the 5 blocks is used. Number 78 has family 0 like
    // number 1, but the given name at 0 + 1 * 7 = 7.
    constexpr Id given = 7, before = std::size(families) * given;
    const Id place = (number - 1) % given + (number - 1) / before % 5 * given;
    return std::string(families[(number - 1) % std::ssize(families)]) + (sex == 1 ? men : women)[place];
}

static std::string mottoOf(Id number) {
    constexpr const char* mottos[] = {
        "为官一任，造福一方",     "今日事，明日再议",       "以茶会友，以德服人",     "门开着，请先脱鞋",
        "有理不在声高，在早到",   "本官不收礼，腌菜除外",   "清风两袖，袖口有补丁",   "先看账本，再看戏",
        "堂前种竹，堂后种葱",     "公文批得慢，错得也少",   "一碗水端平，洒了自己擦", "鸡毛也是公事",
        "下雨天，衙门借伞",       "谁先笑，谁先坐下",       "日行一善，睡前再补一件", "马可以借，驴不行",
        "少说两句，多添碗饭",     "路是人修的，请绕开水坑", "棋可以悔，话不可以",     "灯留着，人慢慢来",
        "有冤的伸冤，没冤的喝茶", "官帽挂着，草帽戴着",     "桥归桥，路归路，鱼归猫", "今年的雪，留给明年的麦"};
    return mottos[number % std::ssize(mottos)];
}

/// Behind the leaders each rank takes twice the power.
static Id rankOf(Id number, Id power) {
    constexpr Id ofBeginners = 3600;
    // The first rule gives 17 to number 1 and sinks by one with every second number. By the
    // second, a power below 3600 makes rank 1, 7200 makes 2, which is two bits wide, and so rank
    // 3, and 14400 makes rank 4.
    return std::max<Id>(17 - number / 2, 1 + std::bit_width(static_cast<std::uint64_t>(power / ofBeginners)));
}

Value stranger(Id number) {
    const Id n = std::clamp<Id>(number, 1, strangers), sex = n % 3 == 2 ? 2 : 1, club = (n - 1) % (unions + 1) + 1;
    const bool isInUnion = club <= unions;
    // `fights` is 40 * 58 = 2320 for number 1 and sinks by 40 a number to 40 for number 58. From
    // there it shrinks in proportion: number 116 has 20.
    const Id quarter = 9000000 / (n + 3), fights = 40 * (n < 58 ? 59 - n : 1) * 58 / std::max<Id>(n, 58);
    // The four parts of ep add up to shili exactly, because e3 takes back whatever e1 has above a
    // quarter, rounding included. Number 1 has 2812500 + 2250000 + 1687500 + 2250000 = 9000000.
    return Value{
        {"uid", firstUid + n},
        {"id", firstUid + n},
        {"name", nameOf(n, sex)},
        {"sex", sex},
        {"job", n * 7 % 10 + 1},
        {"level", rankOf(n, 4 * quarter)},
        {"vip", std::max<Id>(0, 9 - n / 2)},
        {"exp", 800000 / n},
        {"shili", 4 * quarter},
        {"ep",
         {{"e1", quarter * 5 / 4}, {"e2", quarter}, {"e3", quarter - quarter * 5 / 4 + quarter}, {"e4", quarter}}},
        {"love", 600000 / (n + 2)},
        {"chenghao", 0},
        {"clubid", isInUnion ? 20000 + club : 0},
        {"clubname", isInUnion ? unionName(club) : ""},
        {"bmap", fights / 40 + 1},
        {"mmap", fights / 8 + 1},
        {"smap", fights},
        {"xuanyan", mottoOf(n)}}
        .loose();
}

// Only the part of the uid within its server counts, so a stranger moved by exchangeStrangers()
// keeps his number. Other uids can give 0 or less, which stranger() clamps.
Id numberOf(Id uid) { return uid % uidsAServer - firstUid % uidsAServer; }

Value strangerWithUid(Id uid) { return stranger(numberOf(uid)); }

void exchangeStrangers(Json& part, Id one, Id other) {
    if (one == other) return;
    for (std::size_t i = 0; i < part.items.size(); ++i) {
        Json& item = part.items[i];
        exchangeStrangers(item, one, other);
        Id uid = 0;
        // Numbers that stand directly in a list have no name and stay as they are. So do uids
        // whose part within the server is not above that of firstUid, as strangers begin after it.
        const bool isId = i < part.names.size() && part.names[i].ends_with("id");
        if (!isId || !item.to(uid) || uid % uidsAServer <= firstUid % uidsAServer) continue;
        // one + other - server swaps the two: between 3 and 8, 3 becomes 11 - 3 = 8 and 8 becomes
        // 3.
        const Id server = uid / uidsAServer, own = uid % uidsAServer;
        if (server == one || server == other)
            item = number(static_cast<double>((one + other - server) * uidsAServer + own));
    }
}

Value Player::card() const {
    const Spot ep = (*this)["user.ep"];
    const Value known = user();
    // Adds to the player's own record what a stranger's record has under these names, so that both
    // can stand in the same lists.
    return known
        .with({{"id", user()["uid"]}, {"ep", ep}, {"shili", totalOf(ep)}, {"love", Id((*this)["wife.base.allLove"])}})
        .loose();
}

// Any uid but the player's own yields a stranger, even one out of range, because stranger() clamps
// the number.
Value Player::whoIs(Id uid) const { return uid == user()["uid"] ? card() : strangerWithUid(uid); }

void Ranking::tell(const Spot& list, const Spot& own) const {
    list.tell(rows);
    own.tell(mine);
}

// Number 1 has topScore itself and number 6 half of it. No score is below 1, so a player with 0
// never gets into the rows.
Id scoreOf(Id number, Id topScore) { return std::max<Id>(1, topScore * 5 / (number + 4)); }

/// Rankings differ in what they call the place and the score, so a row has all of these names.
/// `last` is the lowest place that there is.
static Ranking rankAmong(const Value& me, Id myScore, Id topScore, Id size, Id last, Value (*other)(Id number)) {
    const auto line = [](const Value& who, Id place, Id score) {
        return who.with({{"id", place}, {"rid", place}, {"scorerank", place}, {"score", score}, {"num", score}});
    };
    Ranking ranking{.rows = {}, .mine = {}, .place = 0};
    // `number` moves on only with the others, so the player pushes them down and nobody is left
    // out. With a topScore of 1000 and 900 of his own he stands second, between 1000 and 833; a
    // tie goes to him.
    for (Id place = 1, number = 1; place <= size; ++place) {
        const Id score = scoreOf(number, topScore);
        if (ranking.place == 0 && myScore >= score) ranking.rows.push_back(line(me, ranking.place = place, myScore));
        else ranking.rows.push_back(line(other(number++), place, score));
    }
    // Solves scoreOf() for the place: with a topScore of 1000 and 49 of his own it is 5000 / 50 -
    // 3 = 97, where the others have come down to 49. `size` must be less than `last`, as
    // std::clamp needs its bounds in order. A score of 0 leaves place 0.
    if (ranking.place == 0 && myScore > 0)
        ranking.place = std::clamp<Id>(5 * topScore / (myScore + 1) - 3, size + 1, last);
    const Id place = ranking.place;
    ranking.mine = line(me, place, myScore)
                       .with({{"myName", me["name"]},
                              {"myScore", myScore},
                              {"myNum", myScore},
                              {"myScorerank", place},
                              {"myRid", place}});
    return ranking;
}

Ranking Player::ranking(Id myScore, Id topScore, Id size) const {
    return rankAmong(card(), myScore, topScore, size, strangers, stranger);
}

Ranking Player::unionRanking(Id ourScore, Id topScore, Id size) const {
    const std::string name = (*this)["club.clubInfo.name"].text();
    // An empty name means no union: the score then counts as 0, and the place stays 0.
    return rankAmong(Value{{"name", name}}.loose(), name.empty() ? 0 : ourScore, topScore, size, unions + 1,
                     [](Id number) {
                         return Value{{"name", unionName(number)}}.loose();
                     });
}

}  // namespace server
