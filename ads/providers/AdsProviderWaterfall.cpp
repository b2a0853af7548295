/*
 * Holds an auction among the providers of one format. Their loaded ads are collected as bids,
 * ranked by revenue, and the winner is handed the runner-up and a JSON text of all bids before it
 * is returned. The ranking is made anew with each question, so the answer follows what is loaded
 * at that moment.
 */
#include "ads/providers/AdsProviderWaterfall.h"

#include "boot/Debugger.h"
#include "engine/fields/Json.h"
#include "settings/FirebaseCoreSettingsManager.h"

#include <boost/json.hpp>

#include <algorithm>

namespace json = boost::json;

namespace {

// The number of the format is the index, so the order must follow the enum; the empty entry keeps
// the names after it in place.
constexpr const char* FormatNames[] = {"Interstitial", "Reward", "Banner", "", "Native", "AppOpen"};
constexpr std::int64_t JSON_MAX_CHARACTER_COUNT = 4000;

json::value ParseOrQuote(const std::string& text)
{
    // Text that doesn't parse is kept as a JSON string, so that one provider's odd data can't
    // break off the auction.
    try {
        return ParseJson(text);
    } catch (const std::exception&) {
        return json::value(text);
    }
}

} // namespace

std::int64_t AdsProviderWaterfall::GetMediatorJsonMaxCount()
{
    // Missing settings and a count of 0 both lead to the built-in limit.
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    const std::int64_t count = settings ? settings->ads.mediatorJsonMaxCount : 0;
    return count ? count : JSON_MAX_CHARACTER_COUNT;
}

void AdsProviderWaterfall::AddProviderToTheWaterfall(AdsProviderBase& provider)
{
    // The first of a name stays. The list only borrows the pointer, so a provider has to outlive
    // the waterfall.
    if (std::ranges::find(m_listOfProviders, provider.GetProviderName(), &AdsProviderBase::GetProviderName)
        == m_listOfProviders.end())
        m_listOfProviders.push_back(&provider);
}

AdsProviderBase* AdsProviderWaterfall::GetCurrentProviderInUse() const
{
    // These stay in the order of the settings for the JSON; a copy is sorted.
    std::vector<Bid> bids;
    for (AdsProviderBase* const provider : m_listOfProviders)
        bids.push_back({provider, provider->GetCoreImpressionData(m_format)});
    const auto revenue = [](const Bid& bid) { return bid.ad ? bid.ad->revenue : std::nullopt; };
    // Nothing is less than any revenue, and the earlier of two equal ones comes first.
    std::vector<Bid> ranked = bids;
    std::ranges::stable_sort(ranked, std::greater(), revenue);
    // After the sort, a front without revenue means that nobody has one.
    if (ranked.empty() || (ranked.size() > 1 && !revenue(ranked.front())))
        return nullptr;

    const Bid& winner = ranked.front();
    CoreCompetitorImpressionData competitors{.allCompetitorsAuctionResultJson = GetAllCompetitorsJson(bids)};
    // Without a known second revenue, name and bid stay empty. The new value is complete before it
    // is assigned, so the text survives being moved out of the object that is overwritten.
    if (ranked.size() > 1 && revenue(ranked[1]))
        competitors = {revenue(ranked[1]), ranked[1].provider->GetProviderName(),
                       std::move(competitors.allCompetitorsAuctionResultJson)};
    if (ranked.size() > 1) {
        const auto print = [](const std::optional<double>& bid) { return bid ? std::to_string(*bid) : std::string(); };
        Debugger::Log(std::string(FormatNames[static_cast<int>(m_format)]) + " waterfall system Winner ( "
                          + winner.provider->GetProviderName() + " bid: " + print(revenue(winner)) + " ) Runner up ( "
                          + competitors.competitorName + " bid: " + print(competitors.competitorBestBid) + " )",
                      SharedSystems::ADS);
    }
    // Asking has an effect although the method is const: the winner's competitor data is replaced,
    // also when it stands alone.
    winner.provider->SetCompetitorData(m_format, competitors);
    return winner.provider;
}

// One member for each provider with an ad. What together has become too long to be passed on is left out, and says so.
std::string AdsProviderWaterfall::GetAllCompetitorsJson(const std::vector<Bid>& bids)
{
    const std::int64_t mostCharacters = GetMediatorJsonMaxCount();
    json::object all;
    int counter = 1;
    std::int64_t characters = 0;
    for (const Bid& bid : bids) {
        std::string name = bid.ad ? bid.ad->mediatorName : std::string();
        if (name.empty())
            name = "mediator" + std::to_string(counter++);
        const std::string text = bid.ad ? bid.ad->jsonRepresentation : std::string();
        // The sum runs on over texts that are left out. With a limit of 4000, texts of 3000, 1500
        // and 100 keep only the first; the others report 4500 and 4600, the sum so far and not
        // their own size.
        characters += static_cast<std::int64_t>(text.size());
        if (characters > mostCharacters)
            all[name + std::to_string(counter)] =
                json::object{{"Error", "Json Size Too Big, Size: " + std::to_string(characters) + " For " + name}};
        else if (!text.empty())
            all[name] = ParseOrQuote(text), ++counter;
    }
    // If no bid brought any text, the result is an empty string and not an empty object.
    return characters > 0 ? WriteJson(all) : std::string();
}
