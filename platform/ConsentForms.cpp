#include "platform/ConsentForms.h"

#include "engine/animation/Animator.h"
#include "engine/content/Template.h"
#include "engine/fields/Records.h"
#include "engine/storage/Files.h"
#include "engine/ui/Button.h"
#include "platform/AnswerLater.h"
#include "platform/OutsideWorld.h"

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
    const Template* const look = m_form ? nullptr : Template::Load("Prefabs/Core/ConsentForm");
    if (!look) {
        AnswerLater([dismissed] { dismissed(Failure{.message = "The form can't be shown, or is there already"}); });
        return;
    }
    m_dismissed = std::move(dismissed);
    m_form = look->Instantiate();
    m_form->SurviveSceneLoads();
    m_form->Find("PopUp/Card/Agree")->Get<Button>()->OnClicked += {this, &DesktopConsentForms::Agree};
    m_form->Find("PopUp/Card/NoThanks")->Get<Button>()->OnClicked += {this, &DesktopConsentForms::Refuse};
}

void DesktopConsentForms::Close(const std::string& purposes)
{
    m_form->ForEachInChildren<Button>(true, [](Button& button) { button.SetInteractable(false); }); // one answer will do
    Files::Replace(AnswerFile(), WriteRecord(ConsentAnswer{purposes}));
    auto* const animator = m_form->GetInChildren<Animator>();
    animator->StartRoutine([](DesktopConsentForms& forms, Animator& look) -> Routine {
        co_await Finished(look.Play("Outro"));
        forms.m_form->Destroy();
        AnswerLater([dismissed = std::exchange(forms.m_dismissed, {})] { dismissed({}); });
    }(*this, *animator));
}
