#pragma once

#include "engine/script/Moves.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/vocabulary/GameTypes.h"
#include "toolkit/popups/PopUpBase.h"

// The season's present at home: an outfit for the teacher or one for the children, for a film. The publisher says from
// when until when there is one.
class ChristmasCosmeticRewardPopUp : public PopUpBase, public Playable {
public:
    // What the player is to be offered now: once each time the game is started, or rarer if it is tuned so, and as long
    // as he doesn't have both, now this one and now that.
    static void ShowIfDue();

    void Config(CosmeticCategory category);
    void OnClaimRVPressed();
    void OnCloseButtonPressed() { StartClosing("X"); }
    void OnCloseAfterClaimPressed() { StartClosing("Close_After_Claim"); }

    void OnCreated() override;
    void OfferMoves(Moves& moves) const override { moves.Choose("Claim", "Close"); }

protected:
    // Whoever watches the film keeps what it is for.
    bool AllowHardBackButtonPress() const override { return !m_awaitsFilm || m_hasClaimedReward; }
    void CloseByBackKey() override { OnCloseButtonPressed(); }

private:
    bool IsForStudents() const { return m_category == CosmeticCategory::STUDENT; }
    void UpdateDescription();
    void RewardClaimed();
    void OfferAgain() { m_awaitsFilm = false; }
    void StartClosing(const char* method);

    static inline int s_bootCount = 0; // at which the player was asked in this run

    Ref<SceneObject> m_claimButton;
    Ref<SceneObject> m_closeButton; // once it is claimed
    Ref<SceneObject> m_celebration;
    Ref<CanvasGroup> m_shade;
    Ref<Image> m_mainImage;
    Resource<Artwork> m_christmasStudentRewardSprite, m_christmasMaleTeacherRewardSprite,
        m_christmasFemaleTeacherRewardSprite;
    Ref<Label> m_description;
    Colour m_descriptionDefaultColour, m_descriptionClaimedColour;
    std::string m_studentDescriptionBeforePurchaseKey, m_studentDescriptionAfterPurchaseKey;
    std::string m_teacherDescriptionBeforePurchaseKey, m_teacherDescriptionAfterPurchaseKey;

    CosmeticCategory m_category = CosmeticCategory::TEACHER;
    bool m_awaitsFilm = false;
    bool m_hasClaimedReward = false;
    bool m_isPopUpClosing = false;

    BOOST_DESCRIBE_CLASS(ChristmasCosmeticRewardPopUp, (PopUpBase),
                         (OnClaimRVPressed, OnCloseButtonPressed, OnCloseAfterClaimPressed), (),
                         (m_claimButton, m_closeButton, m_celebration, m_shade, m_mainImage,
                          m_christmasStudentRewardSprite, m_christmasMaleTeacherRewardSprite,
                          m_christmasFemaleTeacherRewardSprite, m_description, m_descriptionDefaultColour,
                          m_descriptionClaimedColour, m_studentDescriptionBeforePurchaseKey,
                          m_studentDescriptionAfterPurchaseKey, m_teacherDescriptionBeforePurchaseKey,
                          m_teacherDescriptionAfterPurchaseKey))
};
