// While the unions sign up: who has entered, the player's servant, and his tactic.
#include <algorithm>
#include "game/bag/bag.h"
#include "game/servant/servant.h"
#include "game/union/union.h"
#include "game/unionWar/keys.h"
#include "gameui/close_after.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/parts/person_picker.h"
#include "sornmvc/format.h"

namespace game::unionWar {
namespace {

constexpr Id substitute = 280;  // the tactic that takes a servant

const wire::SCclubKuaInfo& own() { return sc::club().clubKuaInfo; }

// The percentage is clevel times the factor of the post: level 5 with a factor of 2 gives 10%. A
// post that is none of the four, or a factor of 0, gives an empty text.
std::string bonusOf(Id post) {
    using namespace union_::post;
    const auto& entries = sc::club().clubKuaCszr;
    const auto& all = entries.post;
    const double factor = post == leader   ? all.mz
                          : post == deputy ? all.fmz
                          : post == elite  ? all.jy
                          : post == member ? all.cy
                                           : 0;
    if (factor <= 0) return "";
    return lang("union.war.posBuf", postTitle(post), toText(static_cast<double>(entries.clevel) * factor) + "%");
}

// Who has entered, with the totals, and the ways to send a servant or use a tactic. Like the other
// two dialogs here, it is bound to the time of signing up by closeAfter().
class MemberListView : public Dialog {
public:
    MemberListView() : Dialog("union.union27") {
        on("addPqEvt", [] { myServantList(false, 0); });
        on("addJnEvt", [] {
            // A tactic needs a servant already sent. Without one the tap ends in a hint.
            if (own().heroid > 0) myJinNangList();
            else tip(lang("union.war.jnPaiQianPrompt"));
        });
        draws([this] { refill(); });
        closeAfter(*this, isSigningUp);
    }

private:
    static void fill(const Node& box, const wire::SCcslist& member) {
        const Node name = box.at("name").text(member.name), flag = box.at("flag");
        // For a servant whom the configuration does not know, no picture is asked for and the
        // portrait is hidden.
        const bool isKnown = conf().hero.find(member.heroid);
        if (isKnown) pictureFace(servantIcon(member.heroid))(box.at("portrait"));
        box.at("portrait").visible(isKnown);
        box.at("servant").text(lang("union.war.menke", member.hname));
        box.at("power").text(lang("fight.fight") + parseNum(member.hpower));
        box.at("bonus").text(bonusOf(member.post));
        if (member.jnid > 0) flag.image("assetsRes/res/stage/unionWar/icon/" + toText(member.jnid) + ".png");
        // Uses the width of the name, so the text must be set before. A name at 100 that is 80
        // wide, and a flag 40 wide, give 100 + 80 + 28 = 208.
        flag.visible(member.jnid > 0).place(name.place().x + name.size().w + flag.size().w * 0.7f, flag.place().y);
    }

    void refill() {
        const auto& entries = sc::club().clubKuaCszr;
        at("joinNum").text(lang("union.war.allnum") + toText(entries.allnum));
        at("totalCombat").text(lang("union.war.allshili", parseNum(entries.allshili)));
        at("empty").visible(entries.list.empty());
        list_.show(entries.list);
        // Once usejn is set a tactic has been used, and the button takes no second one.
        buttonClickEnabled(at("tacticBtn"), own().usejn == 0);
    }

    List<wire::SCcslist> list_{*this, "list", "union/joinMemberItem", fill};
};

// One list for two purposes: to send a servant to the war, or to choose the one whom the tactic
// takes. The rows are the same for both, and isForTactic_ changes what their buttons do.
class ServantListView : public PersonPicker {
public:
    // The lambdas read members that are set after the base has been built, so the base must not
    // call them from its constructor.
    ServantListView(bool isForTactic, Id item)
        : PersonPicker({.rows = [this] { return rows(); },
                        .sorts =
                            [this] {
                                return std::vector{sortBy("等级", true), sortBy("战力", false)};
                            }}),
          isForTactic_(isForTactic),
          item_(item) {
        closeAfter(*this, isSigningUp);
    }

private:
    PickSort sortBy(std::string text, bool isLevel) {
        // The last value marks the sort now in use. A tap changes isByLevel_, which rows() reads
        // the next time it runs.
        return {std::move(text), [this, isLevel] { isByLevel_ = isLevel; }, isByLevel_ == isLevel};
    }

    std::vector<PersonRow> rows() const {
        auto servants = proxy<servant::ServantProxy>().getUnexileServantList();
        std::erase_if(servants, [](const auto& one) {
            // Servants in kuaHeroList are left out, except the one now sent: he has to stay in the
            // list so that he can be recalled.
            return one.id != own().heroid && findById(sc::club().kuaHeroList, one.id);
        });
        // The highest come first. Equals keep the proxy's order, so that they do not change places
        // from one drawing to the next.
        std::ranges::stable_sort(servants, std::greater(),
                                 [this](const auto& one) { return isByLevel_ ? one.level : one.fightNum; });
        std::vector<PersonRow> rows;
        for (const auto& one : servants)
            rows.push_back({.id = one.id,
                            .face = servantFace(one.id),
                            .name = one.name,
                            .lines = {{lang("fight.lv"), toText(one.level)},
                                      {lang("fight.forceZz"), toText(one.zz.e1)},
                                      {lang("fight.fight"), parseNum(one.fightNum)}},
                            .buttons = {buttonOf(one.id)}});
        return rows;
    }

    // Chooses by state. The servant already sent, or taken by the tactic, gets a recall or a dead
    // button. Anybody else is offered for the tactic or for the war, according to the purpose of
    // the list.
    PickButton buttonOf(Id servant) const {
        const bool isSubstitute = servant == own().usejnhid, hasSent = own().heroid != 0;
        if (isSubstitute || servant == own().heroid) {
            // Recall is possible until a tactic has been used, and not from the list for a tactic.
            // With servant 12 sent and usejn 0 his button recalls him; with usejn 280 the same
            // button is dead.
            const bool mayRecall = hasSent && own().usejn == 0 && !isForTactic_;
            const char* caption = mayRecall ? "union.war.paiqian5" : "union.war.paiqian1";
            return {lang(isSubstitute ? "union.war.paiqian3" : caption), [](Call) { kuaPKBack(); }, mayRecall,
                    mayRecall};
        }
        // Takes the item by value and not through the view. The close callback travels with the
        // request, so the list does not close at the tap itself.
        const auto useTactic = [servant, item = item_](Call close) {
            kuaPKJinNangUse({.id = item, .heroid = servant, .close = std::move(close)});
        };
        if (isForTactic_) return {lang("union.war.paiqian4"), useTactic};
        // The same request sends a first servant or puts another in his place; the caption tells
        // which it will be.
        return {lang(hasSent ? "union.war.paiqian2" : "union.war.paiqian"),
                [servant](const Call& close) { kuaPKAdd(servant, close); }};
    }

    const bool isForTactic_;
    const Id item_;
    bool isByLevel_ = false;
};

class JinNangListView : public Dialog {
public:
    JinNangListView() : Dialog("union.JinNangList", "closeEvent") {
        list_.on("sureEvent", use);
        // The signal comes through the proxy, so whoever handles the use can close this list
        // without knowing the dialog.
        listen(proxy<UnionWarProxy>().closeJinNangList, [this] { close(); });
        // A fixed list and not the contents of the bag: tactics that the player does not hold are
        // shown too.
        draws([this] { list_.show({substitute, 281, 282, 283, 284, 285}); });
        closeAfter(*this, isSigningUp);
    }

private:
    static void fill(const Node& box, Id item) {
        const Thing thing = getSomeByKindAndId(1, item);
        const bool isHeld = bag::owned(item) > 0;
        box.at("back").image(isHeld ? "assetsRes/res/academy/bg/6.png" : "assetsRes/res/stage/unionWar/logItemBt.png");
        thingIcon(box.at("icon"), thing);
        box.at("name").text(thing.name);
        box.at("count").text(lang("bag.useNum") + toText(bag::owned(item))).colour(isHeld ? "pine" : "blood");
        box.at("explain").text(thing.explain);
        box.at("useBtn").grey(!isHeld);  // a tap says why
    }

    static void use(Id item) {
        if (bag::owned(item) <= 0) return tip(lang("union.war.jnNoPrompt"));
        // The substitute needs a servant to be chosen first, and the servant list then sends the
        // request. The others go out at once, with heroid left at 0.
        if (item == substitute) myServantList(true, item);
        else kuaPKJinNangUse({.id = item});
    }

    List<Id> list_{*this, "list", "union/propUseItem", fill};
};

}  // namespace

// Each view is registered together with the command that shows it, so the dialogs here open one
// another by command and need no pointers.
void addEntering(Package& package) {
    package.view<MemberListView>(memberListView, shoMemberListView);
    package.view<ServantListView>(servantListView, myServantList);
    package.view<JinNangListView>(jinNangListView, myJinNangList);
}

}  // namespace game::unionWar
