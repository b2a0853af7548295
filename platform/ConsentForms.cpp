/*
 * Keeps the player's consent as a record in one file and shows the form whose two buttons write
 * it. Requests for info and for loading succeed in a later turn without doing anything. ShowForm
 * holds the form and its callback in members until a button leads to Close, which saves first and
 * answers afterwards.
 */
#include "platform/ConsentForms.h"

#include "engine/fields/Records.h"
#include "engine/storage/Files.h"
#include "engine/ui/Button.h"
#include "platform/AnswerLater.h"
#include "platform/OutsideWorld.h"
#include "platform/PhoneScreen.h"

#include <utility>

namespace {

struct ConsentAnswer {
    std::string purposes;
};
BOOST_DESCRIBE_STRUCT(ConsentAnswer, (), (purposes))

std::filesystem::path AnswerFile()
{
    return Files::DataFolder() / "consent.json";
}

} // namespace

std::string DesktopConsentForms::GetPurposeConsents() const
{
    ConsentAnswer answer;
    if (const auto text = Files::Read(AnswerFile()))
        ReadRecord(*text, answer);
    return answer.purposes;
}

bool DesktopConsentForms::IsConsentRequired() const
{
    // A refusal is a row of zeros and not an empty string, so it counts as an answer too.
    return OutsideWorld::Now().consent.isRequired && GetPurposeConsents().empty();
}

void DesktopConsentForms::RequestInfoUpdate(Answer answer)
{
    AnswerLater([answer] { answer({}); });
}

void DesktopConsentForms::LoadForm(Answer answer)
{
    AnswerLater([answer] { answer({}); });
}

void DesktopConsentForms::ShowForm(Answer dismissed)
{
    // A form that is still up keeps its own callback; the second caller gets the failure.
    SceneObject* const form = m_form ? nullptr : PhoneScreen::Open("Prefabs/Core/ConsentForm");
    if (!form) {
        AnswerLater([dismissed] { dismissed(Failure{.message = "The form can't be shown, or is there already"}); });
        return;
    }
    m_dismissed = std::move(dismissed);
    m_form = form;
    m_form->SurviveSceneLoads();
    m_form->Find("PopUp/Card/Agree")->Get<Button>()->OnClicked += {this, &DesktopConsentForms::Agree};
    m_form->Find("PopUp/Card/NoThanks")->Get<Button>()->OnClicked += {this, &DesktopConsentForms::Refuse};
}

void DesktopConsentForms::Close(const std::string& purposes)
{
    Files::Replace(AnswerFile(), WriteRecord(ConsentAnswer{purposes}));
    // The member is emptied as the answer is queued, so a callback is told once and the next
    // ShowForm can set its own.
    PhoneScreen::Close(*m_form,
                       [this] { AnswerLater([dismissed = std::exchange(m_dismissed, {})] { dismissed({}); }); });
}
