// Features that the server switches on and off, and a few limits that it sets.
#pragma once
#include <map>
#include <optional>
#include "sornmvc/package.h"

class GobalSwitchProxy : public Proxy {
public:
    /// "exile:1;mainTask:415;activityManage:{3,1}": what the server says replaces all that it said before.
    void setSettings(const std::string& switches);
    bool haveArrived() const { return !switchInfo_.empty(); }

    bool getSwitch(std::string_view key) const;                                // a flag; off when it was not sent
    std::optional<Id> getNumber(std::string_view key) const;                   // of a limit
    const std::vector<Id>& activityManage() const { return activityManage_; }  // the order of the events; empty: none

    bool isDailyTaskJump() const { return getNumber("isDailyTaskJump") != 0; }  // on when it was not sent
    bool isFinishMainTask() const;                                              // past the last main task
    bool isOverSeas(std::string_view feature = {}) const;                       // a variant needs both switches
    Id isHanlinPk() const { return getNumber("hanlin_pk").value_or(0); }
    bool isAddGovernment() const { return isHanlinPk() == 2; }

private:
    std::map<std::string, Id, std::less<>> switchInfo_;
    std::vector<Id> activityManage_;
};

inline bool isSwitchedOn(std::string_view feature) { return proxy<GobalSwitchProxy>().getSwitch(feature); }

void initSwitches(Package& package);
