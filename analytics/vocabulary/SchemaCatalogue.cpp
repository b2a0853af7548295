/*
 * Builds the events that need more than a fixed list of keys: values looked up in GameFacts,
 * fields that depend on a state, enums turned into words. Each schema function fills a new event
 * and returns it by value; sending is left to the caller. The Add functions write into an event
 * that already exists, so they serve both the functions here and the SchemaOf constants of the
 * header.
 */
#include "analytics/vocabulary/SchemaCatalogue.h"

#include "analytics/vocabulary/GameFacts.h"

#include <cmath>
#include <limits>

namespace {

// The first characters of a text, none of them cut in two.
std::string Start(const std::string& text, int characters)
{
    // Counts characters by their first bytes: in UTF-8 every later byte of a character has the
    // form 10xxxxxx and is passed over. The cut comes at the first byte of the character that is
    // one too many. For "aéb" and 2, the count falls to 0 at "é", its second byte is skipped, and
    // "b" at index 3 ends the loop with "aé". A text with no more characters than allowed comes
    // back whole.
    for (std::size_t i = 0; i < text.size(); ++i)
        if ((text[i] & 0xC0) != 0x80 && characters-- == 0)
            return text.substr(0, i);
    return text;
}

} // namespace

void AddBootCount(BaseSchema& schema)
{
    schema.SetDictValue(Wire.GameBootCount, GameFacts::Now().bootCount);
}

void AddDeviceCountry(BaseSchema& schema)
{
    schema.SetDictValue(IfFilled{Wire.GameDeviceCountry}, GameFacts::Now().country);
}

void AddStageStatus(BaseSchema& schema)
{
    // One snapshot for all three values, so that level, stage and status belong to the same
    // moment.
    const GameFacts game = GameFacts::Now();
    schema.SetDictValue(Wire.GameLevelValue, game.lastActiveLevel);
    schema.SetDictValue(Wire.GameStageValue, game.lastActiveStage);
    schema.SetDictValue(Wire.GameStageContext, game.isStageActive ? "during" : "between");
}

void AddOpenAdFormat(BaseSchema& schema)
{
    schema.SetDictValue(Wire.AppAdUnitFormat, "Open");
    schema.SetDictValue(Wire.AppAdContext, "admob");
}

ClosedSchema SessionSchema(SessionState state)
{
    const GameFacts game = GameFacts::Now();
    ClosedSchema schema("app_session");
    schema.SetDictValue(Wire.AppActionContext, state == SessionState::STARTED ? "STARTED" : "ENDED");
    schema.SetDictValue(Wire.GameBackend, game.backendName);
    // Play and ad time are added only at the end of a session, the device's capacity only at its
    // start. Capacity that is known at the end is still left out.
    if (state == SessionState::ENDED) {
        schema.SetDictValue(Wire.AppPlayTime, game.sessionPlayTime);
        schema.SetDictValue(Wire.AppAdTime, game.sessionAdTime);
    } else if (game.capacity) {
        schema.SetDictValue(Wire.GameDeviceNetworkBandwidth, game.capacity->downloadSpeed);
        schema.SetDictValue(Wire.GameDeviceAvailableDiskSpace, game.capacity->diskMegabytes);
        schema.SetDictValue(Wire.GameDeviceAvailableRAM, game.capacity->memoryMegabytes);
    }
    return schema;
}

AdSchema AdInterstitialOpportunitySchema(const std::optional<std::string>& location, double playerScore,
                                         double threshold)
{
    const GameFacts game = GameFacts::Now();
    AdSchema schema("ad_interstitial_opportunity");
    schema.SetDictValue(IfGiven{Wire.AppAdLocation}, location);
    // Keeps three decimals: 0.6789 becomes 678.9, then 679, then 0.679. The threshold is sent
    // unrounded, so a score close to it can appear on its other side.
    schema.SetDictValue(Wire.AppAdPlayerScore, std::round(playerScore * 1000) / 1000);
    schema.SetDictValue(Wire.AppAdThresholdValue, threshold);
    schema.SetDictValue(Wire.GameLevelValue, game.level);
    schema.SetDictValue(Wire.GameStageValue, game.stage);
    return schema;
}

ClosedSchema AdImpressionUnifiedSchema(const UnifiedAdImpression& ad)
{
    ClosedSchema schema("ad_impression_unified");
    schema.SetDictValue(IfFilled{Wire.AppAdType}, ad.type);
    schema.SetDictValue(IfFilled{Wire.AppAdContext}, ad.mediatorName);
    schema.SetDictValue(IfFilled{Wire.AppAdUnitID}, ad.unitId);
    schema.SetDictValue(IfFilled{Wire.AppAdUnitName}, ad.unitName);
    schema.SetDictValue(IfFilled{Wire.AppAdUnitFormat}, ad.unitFormat);
    schema.SetDictValue(IfFilled{Wire.AppAdLocation}, ad.location);
    // IfGiven asks only whether there is a value: a bid of 0 is sent, a missing one is not.
    schema.SetDictValue(IfGiven{Wire.AppAdPublisherRevenue}, ad.bid);
    schema.SetDictValue(IfGiven{Wire.AppAdCompetitorBestBid}, ad.competitors.competitorBestBid);
    schema.SetDictValue(IfFilled{Wire.AppAdCompetitorBestMediatorName}, ad.competitors.competitorName);
    schema.SetDictValue(IfFilled{Wire.AppAdAllCompetitorsAuctionResultJson},
                        ad.competitors.allCompetitorsAuctionResultJson);
    schema.SetDictValue(IfFilled{Wire.AppAdNetworkName}, ad.networkName);
    schema.SetDictValue(IfFilled{Wire.AppAdNetworkPlacementID}, ad.networkPlacementId);
    schema.SetDictValue(IfFilled{Wire.AppAdUniqueId}, ad.uniqueId);
    schema.SetDictValue(IfFilled{Wire.AppCreativeID}, ad.creativeId);
    if (ad.loadTime) // longer than an int can say
        schema.SetDictValue(Wire.AppAdLoadTime,
                            *ad.loadTime > std::numeric_limits<std::int32_t>::max() ? -1 : *ad.loadTime);
    schema.SetDictValue(IfFilled{Wire.AppAdABGroup}, ad.abGroup);
    schema.SetDictValue(IfFilled{Wire.AppAdSegmentName}, ad.segmentName);
    schema.SetDictValue(IfGiven{Wire.AppAdLifetimeRevenue}, ad.lifetimeRevenue);
    AddStageStatus(schema);
    return schema;
}

ClosedSchema PushNotificationStatusSchema(PushNotificationAcceptance acceptance)
{
    // The enum's number is the index, so the words must stand in the order of
    // PushNotificationAcceptance: TURNED_OFF is 2 and gives "turned_off". A new enumerator needs
    // its word at the same place.
    static constexpr const char* Contexts[] = {"accepted", "rejected", "turned_off", "turned_on"};
    ClosedSchema schema("game_push_notifications");
    schema.SetDictValue(Wire.AppActionContext, Contexts[static_cast<int>(acceptance)]);
    return schema;
}

ClosedSchema GameLevelProgressSchema(const LevelProgress& progress)
{
    // Indexed by LevelProgress::State, whose enumerators therefore have to count from 0 in this
    // order.
    static constexpr const char* Contexts[] = {"start", "complete", "fail", "quit"};
    ClosedSchema schema("game_level_progress");
    schema.SetDictValue(Wire.GameLevelValue, progress.level);
    schema.SetDictValue(Wire.GameStageValue, progress.stage);
    schema.SetDictValue(Wire.GameStageContext, Contexts[static_cast<int>(progress.state)]);
    schema.SetDictValue(Wire.GameStageCount, progress.attemptCount);
    schema.SetDictValue(IfFilled{Wire.GameStageID}, progress.stageId);
    // A start or a quit carries neither the durations nor the frame rate.
    if (progress.state == LevelProgress::State::COMPLETE || progress.state == LevelProgress::State::FAIL) {
        schema.SetDictValue(Wire.AppPlayTime, progress.playDuration);
        schema.SetDictValue(Wire.AppAdTime, progress.adDuration);
        schema.SetDictValue(Wire.AppFrameRate, GameFacts::Now().stageFrameRate);
    }
    return schema;
}

ClosedSchema CustomEventSchema(const std::string& eventName, const std::string& fieldsJson)
{
    ClosedSchema schema(eventName);
    // The fields travel as a single text under one key; they are not spread over the table.
    schema.SetDictValue(Wire.EventData, fieldsJson);
    return schema;
}

ClosedSchema EventInfoErrorSchema(const FaultyValue& faulty)
{
    // With validation off, the values below go into the sent table without asking IsValidEvent, so
    // a report about a refused value can't be refused in turn. The common values are set by the
    // base constructor, before this flag takes effect.
    ClosedSchema schema("event_info_error", false);
    schema.SetDictValue(Wire.VeryLongString, faulty.eventJson);
    schema.SetDictValue(Wire.AppActionContext, faulty.key);
    schema.SetDictValue(Wire.AppActionType, faulty.expectedType);
    // The limit counts characters, not bytes: 256 characters of four bytes each make 1024 bytes.
    schema.SetDictValue(Wire.AppActionBody, Start(faulty.value, 256));
    // This is the id of the event that held the faulty value, which ties the report to it. A
    // closed schema has no join step at sending that would overwrite it.
    schema.SetDictValue(Wire.EventJointID, faulty.joinId);
    schema.SetDictValue(Wire.AppActionID, faulty.eventType);
    return schema;
}
