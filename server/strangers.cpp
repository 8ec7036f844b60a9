// The other players of the server. They never change and never act.
#include "server/kit.h"

namespace server {

constexpr Id firstUid = 2000500;

std::string unionName(Id number) {
    constexpr const char* names[] = {"听雨楼", "青云会", "不散席", "松风阁", "一壶春", "明镜堂",
                                     "及第社", "半山居", "同舟盟", "望江亭", "晒书台", "长乐坊"};
    return names[static_cast<std::size_t>(number - 1) % std::size(names)];
}

Value stranger(Id number) {
    constexpr const char* families[] = {"柳", "萧", "苏", "韩", "叶", "秦", "白", "程", "宋", "楚", "欧阳"};
    constexpr const char* men[] = {"长风", "怀瑾", "子昂", "不器", "远山", "三省", "东篱"};
    constexpr const char* women[] = {"听荷", "若兰", "照影", "采薇", "晚晴", "小荷", "南枝"};
    constexpr const char* mottos[] = {"为官一任，造福一方", "今日事，明日再议", "以茶会友，以德服人"};
    const Id n = std::clamp<Id>(number, 1, 9999), sex = n % 3 == 2 ? 2 : 1, club = (n - 1) % 12 + 1;
    const Id quarter = 9000000 / (n + 3), chapter = std::max<Id>(2, 60 - n);
    return Value{
        {"uid", firstUid + n},
        {"id", firstUid + n},
        {"name", std::string(families[(n - 1) % 11]) + (sex == 1 ? men : women)[(n - 1) % 7]},
        {"sex", sex},
        {"job", n * 7 % 10 + 1},
        {"level", std::max<Id>(2, 17 - n / 2)},
        {"vip", std::max<Id>(0, 9 - n / 2)},
        {"exp", 800000 / n},
        {"shili", 4 * quarter},
        {"ep",
         {{"e1", quarter * 5 / 4}, {"e2", quarter}, {"e3", quarter - quarter * 5 / 4 + quarter}, {"e4", quarter}}},
        {"love", 9000 / (n + 2)},
        {"chenghao", 0},
        {"clubid", 2000 + club},
        {"clubname", unionName(club)},
        {"bmap", chapter},
        {"mmap", chapter * 5 - 4},
        {"smap", (chapter - 1) * 40},
        {"xuanyan", mottos[n % 3]}}
        .loose();
}

Value strangerWithUid(Id uid) { return stranger(uid - firstUid); }

Value Player::card() const {
    const Spot ep = (*this)["user.ep"];
    const Value known = user();
    return known.with({{"id", user()["uid"]}, {"ep", ep}, {"shili", totalOf(ep)}}).loose();
}

Value Player::whoIs(Id uid) const { return uid == user()["uid"] ? card() : strangerWithUid(uid); }

void Ranking::tell(const Spot& list, const Spot& own) const {
    list.tell(rows);
    own.tell(mine);
}

/// Rankings differ in what they call the place and the score, so a row has all of these names.
static Ranking rankAmong(const Value& me, Id myScore, Id topScore, Id size, Value (*other)(Id number)) {
    const auto line = [](const Value& who, Id place, Id score) {
        return who.with({{"id", place}, {"rid", place}, {"scorerank", place}, {"score", score}, {"num", score}});
    };
    Ranking ranking{.rows = {}, .mine = {}, .place = 0};
    for (Id place = 1, number = 1; place <= size; ++place) {
        const Id score = std::max<Id>(1, topScore * 5 / (number + 4));
        if (ranking.place == 0 && myScore >= score) ranking.rows.push_back(line(me, ranking.place = place, myScore));
        else ranking.rows.push_back(line(other(number++), place, score));
    }
    if (ranking.place == 0 && myScore > 0) ranking.place = size + 1;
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
    return rankAmong(card(), myScore, topScore, size, stranger);
}

Ranking Player::unionRanking(Id ourScore, Id topScore, Id size) const {
    const std::string name = (*this)["club.clubInfo.name"].text();
    return rankAmong(Value{{"name", name}}.loose(), name.empty() ? 0 : ourScore, topScore, size, [](Id number) {
        return Value{{"name", unionName(number)}}.loose();
    });
}

}  // namespace server
