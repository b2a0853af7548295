#pragma once

#include "boot/MonoSingleton.h"
#include "game/vocabulary/GameTypes.h"

#include <string>
#include <vector>

class PopUpBase;

// Listens to the game, and tells the publisher what the player chooses, changes and buys.
class ProjectAnalyticsManager : public MonoSingleton<ProjectAnalyticsManager> {
public:
    void OnDestroyed() override;

private:
    void Init() override;
    void ForEachEvent(auto&& change);

    // Whether the player has changed a switch while the settings were open.
    struct Switches {
        bool hasSound = false, hasHaptics = false;
        bool operator==(const Switches&) const = default;
        static Switches Now();
    };
    void OnPopUpShown(PopUpBase* popUp);
    void OnPopUpClosed(PopUpBase* popUp);

    void OnCharacterPicked(TeacherType type, bool active);
    void OnClassroomSelected(QuestionCategory category);

    // A class, with all that the player did to the children.
    void OnMiniGameStarted(MiniGameTypes type);
    void OnMinigameInteraction(MiniGameTypes type, ChoiceContext choice, int wrongAnswers);
    void OnMiniGameFinished(MiniGameTypes type);

    // A visit to the shop
    struct ShopVisit {
        std::vector<std::string> unlockedBefore;
        int rewardedVideos = 0;
        int boughtWithCoins = 0;
    };
    void OnShopOpened(CosmeticCategory category, bool wasFtueActive);
    void OnShopClosed(CosmeticCategory category);
    void OnCosmeticApplied(const std::string& id) { m_lastAppliedSkin = id; }
    void OnItemEquipped(const std::string& id, const std::string& /*inventory*/) { m_lastAppliedSkin = id; }
    void OnCosmeticUnlockedByVideo(const std::string&) { ++m_shop.rewardedVideos; }
    void OnCosmeticPurchased(const std::string&) { ++m_shop.boughtWithCoins; }
    void OnClassroomShopClosed(bool hasChanged, const std::string& equipped, const std::string& bought,
                               const std::string& byVideo, const std::string& viewed, const std::string& unlocked);

    void OnHomeScreenActive();
    void OnChristmasPopupClosed(const std::string& rewardType, const std::string& closedBy, bool isClaimed);

    Switches m_settingsBefore;
    std::vector<std::string> m_actions;
    std::string m_classroom; // today's lesson
    ShopVisit m_shop;
    std::string m_lastAppliedSkin;

    BOOST_DESCRIBE_CLASS(ProjectAnalyticsManager, (MonoSingleton<ProjectAnalyticsManager>), (), (), ())
};
