#include "platform/SocialNetwork.h"

#include "platform/AnswerLater.h"

void DesktopSocialNetwork::Initialise(Callback<const bool&> answer)
{
    AnswerLater([answer] { answer(false); });
}
