#include "platform/ConsentForms.h"

#include "platform/AnswerLater.h"

void DesktopConsentForms::RequestInfoUpdate(Answer answer)
{
    AnswerLater([answer] { answer({}); });
}

void DesktopConsentForms::LoadForm(Answer answer)
{
    AnswerLater([answer] { answer(Failure{.message = "There are no consent forms on a desktop"}); });
}

void DesktopConsentForms::ShowForm(Answer dismissed)
{
    LoadForm(dismissed);
}
