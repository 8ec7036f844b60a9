// The screens of the tavern.
#pragma once
#include "game/feast/feast.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/find_by_id.h"
#include "gameui/parts/offers.h"
#include "gameui/parts/person_picker.h"
#include "gameui/parts/rank_list.h"
#include "sc/banquet.h"

namespace game::feast {

/// Where the taverns have a layout each, that of the revised one ends in a 2.
inline std::string ofThisTavern(const std::string& layout) { return isRevised() ? layout + "2" : layout; }

std::string roomOf(Id kind);  // the picture of where such a banquet is held

// ---- tavern_views.cpp

class FeastView : public Screen {
public:
    FeastView();

private:
    void showStatus() const;
    void showBanquets() const;
};

struct HoldView : Dialog {
    HoldView();
};

class FindView : public Dialog {
public:
    FindView();

private:
    FindById find_;
};

class ExchangeView : public Dialog {
public:
    ExchangeView();

private:
    void showScore() const;
    void showRefreshes() const;

    Offers goods_;
};

// ---- hall_views.cpp

class DinnerView : public Screen {
public:
    DinnerView();

private:
    void draw();
    void showTables(Id kind) const;

    const wire::SyhInfo& banquet_ = proxy<FeastProxy>().presentInfo;
    List<wire::xwInfo> guests_;
};

struct GotoView : Dialog {
    GotoView();
};
struct ChooseView : Dialog {
    ChooseView(Id host, Id seat);
};
struct ChooseView2 : PersonPicker {
    ChooseView2(Id host, Id seat);
};
struct SucView : Dialog {
    explicit SucView(Id kind);
};
struct AwardView : Dialog {
    AwardView();
};

// ---- record_views.cpp

/// Who has come to the player's banquet. He is told once.
class ResultDialog : public Dialog {
public:
    void close() override;

protected:
    ResultDialog(const std::string& layout, std::string_view row);
    const wire::JiuLouWinYhNew result_ = proxy<FeastProxy>().guestwin.value_or(wire::JiuLouWinYhNew());

private:
    List<wire::yhnewlist> guests_;
};

struct FeastMesView : ResultDialog {
    FeastMesView();
};
struct OverView : ResultDialog {
    OverView();
    void close() override;
};

class MesView : public Dialog {
public:
    MesView();

private:
    List<wire::SyhOld> history_;
    List<wire::Syhbad> enemies_;
    const RankList guests_;
    TabFM tabs_;
};

struct RankView : RankScreen<Dialog> {
    RankView();
};

}  // namespace game::feast
