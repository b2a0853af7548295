#pragma once

#include "analytics/vocabulary/GenericEvent.h"

#include <boost/pfr/core.hpp>

#include <optional>
#include <string>
#include <vector>

// What this game alone tells the publisher. An event names its values here, and whoever sends it fills them in:
//
//     SendGameEvent(ShopOpenedEvent{.shop = "TEACHER", .byHint = true});
//
// On the wire the values of a type are numbered in the order in which they stand here, so a new one comes last. An
// optional one that isn't there is left out, and so is its number.

struct SettingsEvent {
    static constexpr auto NAME = "settings";
    bool hasChanged, hasSound, hasHaptics;
};
struct ConnectionLostEvent {
    static constexpr auto NAME = "connection_lost";
};
struct HomeScreenEvent {
    static constexpr auto NAME = "home_screen_impressions";
};
struct MilestoneEvent { // a first step of a new player
    static constexpr auto NAME = "milestone";
    std::string step;
    float number;
    bool isConstant;
};

// The day and its classes
struct DayStartedEvent {
    static constexpr auto NAME = "game_start";
};
struct DayWonEvent {
    static constexpr auto NAME = "game_won";
};
struct ClassStartedEvent {
    static constexpr auto NAME = "stage_start";
};
struct ClassWonEvent {
    static constexpr auto NAME = "stage_won";
};
struct TeacherChosenEvent {
    static constexpr auto NAME = "character";
    std::string teacher;
};
struct LessonChosenEvent {
    static constexpr auto NAME = "lesson_select";
    std::optional<std::string> lesson;
    std::vector<std::string> others; // that were on offer
    std::optional<int> highestWage;
    bool byVideo;
};
struct LessonEvent {
    static constexpr auto NAME = "game_status";
    std::string lesson, miniGame;
};
struct ActionsEvent { // of the player in a class
    static constexpr auto NAME = "mini_game_action";
    std::string lesson, miniGame, actions;
};

// Money, shops and what is worn
struct EarnedEvent {
    static constexpr auto NAME = "currency_earned";
    int amount;
    std::string currency, context;
};
struct SpentEvent {
    static constexpr auto NAME = "currency_spent";
    int amount;
    std::string currency, context;
};
struct UpgradeEvent { // its name is the UpgradeManager's
    std::string upgrade, upgradeAndLevel;
    bool byVideo;
    int level, cost, balance;
};
struct ShopOpenedEvent {
    static constexpr auto NAME = "shop_open";
    std::string shop;
    bool byHint;
};
struct ShopClosedEvent {
    static constexpr auto NAME = "shop_closed";
    std::string shop, worn, unlocked, sameShop;
    int videos, bought;
    bool hasBought;
};
struct ShopCosmeticEvent {
    static constexpr auto NAME = "shop_cosmetic";
    std::string type, id;
    bool byVideo, isRandom;
    int cost, balance, level, stage;
};
struct ClassroomShopClosedEvent {
    static constexpr auto NAME = "upgrade_clasroom_closed"; // misspelt as its receivers know it
    bool hasChanged;
    std::string equipped, bought, byVideo, viewed;
};
struct ProgressRewardEvent { // the present at the end of a day: taken, or left
    static constexpr auto NAME = "progress_reward";
    std::string cosmetic;
    bool isRewarded;
};
struct ChristmasPopUpEvent {
    static constexpr auto NAME = "christmas_popup";
    std::string reward, closedBy;
    bool isClaimed;
};

// About the program
struct DataSheetEvent { // its name begins with that of the sheet
    std::optional<std::string> error;
    std::string version, build, sheet;
    bool isRead;
    std::optional<int> seconds;
};
struct PhoneRatingEvent {
    static constexpr auto NAME = "phone_rating";
    int qualityLevel;
    std::optional<int> frames;
    std::optional<float> frameRate, deviation, percentile95;
    bool isSavingPower;
    std::string thermalState;
};

// Numbers the values of an event.
class GameEventWriter {
public:
    explicit GameEventWriter(GenericEvent& event)
        : m_event(event)
    {
    }
    void operator()(const std::string& value) { m_event.SetStringParam(m_strings++, value); }
    void operator()(int value) { m_event.SetIntParam(m_ints++, value); }
    void operator()(float value) { m_event.SetFloatParam(m_floats++, value); }
    void operator()(bool value) { m_event.SetBoolParam(m_bools++, value); }
    void operator()(const std::vector<std::string>& values)
    {
        for (const std::string& value : values)
            (*this)(value);
    }
    template <class T> void operator()(const std::optional<T>& value)
    {
        if (value)
            (*this)(*value);
        else
            ++CountOf(T());
    }

private:
    int& CountOf(const std::string&) { return m_strings; }
    int& CountOf(int) { return m_ints; }
    int& CountOf(float) { return m_floats; }

    GenericEvent& m_event;
    int m_strings = 0, m_ints = 0, m_floats = 0, m_bools = 0;
};

template <class Event> void WriteGameEvent(GenericEvent& generic, const Event& event)
{
    boost::pfr::for_each_field(event, GameEventWriter(generic));
}

// What it tells at length is JSON, which no validator has to see.
template <class Event>
void SendGameEvent(const Event& event, const std::string& atLength = {}, const std::string& name = Event::NAME)
{
    auto generic = std::make_unique<GenericEvent>();
    generic->SetEventName(name);
    WriteGameEvent(*generic, event);
    GenericEvent::Send(std::move(generic), atLength);
}
