/*
 * Sets the plain wage beside the multiplied one, and passes the player's choice to one of two
 * callbacks.
 */
#include "screens/results/PopUpQTELastChance.h"

#include "screens/results/EarningsQTE.h"
#include "toolkit/MoneyHelper.h"
#include "toolkit/Tovalo.h"

void PopUpQTELastChance::Config(std::int64_t baseEarnings, int multiplier, Callback<> claimCallback,
                                Callback<> declineCallback)
{
    const auto format = [](std::int64_t money) {
        return Tovalo::GetLocalisedText(LOCALISATION_QTE_EARNINGS_FORMAT,
                                        {MoneyHelper::Format(static_cast<double>(money))});
    };
    const std::string factor = std::to_string(multiplier);
    m_baseEarnings->SetText(format(baseEarnings));
    // Uses the multiplication of EarningsQTE instead of one of its own, so the rule stays in one
    // place.
    m_multipliedEarnings->SetText(format(EarningsQTE::Multiply(baseEarnings, multiplier)));
    m_multiplier->SetText("x" + factor);
    m_bodyText->SetText(Tovalo::GetLocalisedText(LOCALISATION_QTE_POP_UP_KEY, {factor}));
    m_claimCallback = std::move(claimCallback);
    m_declineCallback = std::move(declineCallback);
}

void PopUpQTELastChance::HideFilm()
{
    for (const auto& icon : m_rvIcons)
        icon->SetActive(false);
}

void PopUpQTELastChance::Answer(const Callback<>& answer)
{
    // Once the first press has begun to close the pop-up, a further one on either button ends
    // here, so no second callback runs.
    if (IsClosing())
        return;
    Close(true);
    answer();
}
