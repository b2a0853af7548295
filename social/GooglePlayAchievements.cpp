/*
 * Passes achievement reports by name on to the games service, after looking up their ids in the
 * database. A single report is queued while the player isn't logged in; otherwise Send checks it
 * and chooses the service call. A group report goes through Send once for each of its achievements
 * and gathers the answers into one result. Successful reports reload the list of completed
 * achievements, which Send uses to skip needless calls and IsAchievementUnlocked uses for its
 * answer.
 */
#include "social/GooglePlayAchievements.h"

#include "social/GooglePlayPlatform.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"

#include <algorithm>
#include <memory>

namespace {

void LogCall(const std::string& call, const std::string& text)
{
    SocialPlatformsUtils::Log("GooglePlayAchievements :: " + call + " - " + text);
}

constexpr const char* Disabled = "Achievements are disabled";
constexpr const char* NoProgress = "Progress must be greater than 0";

} // namespace

// Copies the results with the given outcome, in the order in which their answers came.
std::vector<AchievementResult> AchievementGroupResult::Select(bool success) const
{
    std::vector<AchievementResult> selected;
    std::ranges::copy_if(AchievementResults, std::back_inserter(selected),
                         [success](const AchievementResult& result) { return result.Success == success; });
    return selected;
}

GooglePlayAchievements::GooglePlayAchievements(GamesService& service, const GooglePlayPlatform& platform,
                                               const SocialIdDatabase* database)
    : m_service(service)
    , m_platform(platform)
    , m_database(database)
{
}

void GooglePlayAchievements::UnlockAchievement(const std::string& name, Answer answer)
{
    // Unlocking is a report of 100, so it is queued like other reports while nobody is logged in.
    ReportAchievement(name, 100, std::move(answer), false);
}

void GooglePlayAchievements::ReportAchievement(const std::string& name, float progress, Answer answer, bool isIncrement)
{
    // With achievements disabled nothing is queued: the report goes on to Send, which refuses it.
    if (IsEnabled && !m_platform.IsLoggedIn()) {
        m_offlineQueue.QueueAchievement(name, progress, isIncrement);
        LogCall("ReportAchievement", "Not logged in, achievement '" + name + "' queued for later");
        // The caller hears false although the report is kept, as it hasn't reached the service.
        answer(false);
        LogCall("ReportAchievement", "Not logged in");
    } else {
        Send(name, progress, std::move(answer), isIncrement);
    }
}

// Doesn't look at the login; both callers have done so where it matters. Each path answers once,
// and the group report counts on that.
void GooglePlayAchievements::Send(const std::string& name, float progress, Answer answer, bool isIncrement)
{
    // Holds the answer by reference, which is fine only because it is used before Send returns.
    // The callback for the service further down may run later and therefore keeps copies.
    const auto refuse = [&answer](const std::string& why) {
        LogCall("ReportAchievement", why);
        answer(false);
    };
    if (!IsEnabled)
        return refuse(Disabled);
    if (progress <= 0)
        return refuse(NoProgress);
    if (!m_database)
        return refuse("Database is null for " + name);
    const SocialIdEntry* const entry = m_database->GetSocialIdByName(SocialIdType::Achievement, name);
    if (!entry)
        return refuse("Data for " + name + " was not found in database");
    // The list holds the ids of the service, not the names, so this check has to follow the
    // lookup.
    if (std::ranges::count(m_completedAchievements, entry->AndroidId) > 0) {
        answer(true);
        return LogCall("ReportAchievement", "Achievement " + name + " was already completed");
    }

    const bool hasSteps = entry->AchievementType == AchievementType::Incremental;
    // Turning a float beyond the range of int into one is undefined, so it is cut to 1,000,000,000
    // first, which fits. Fractions are dropped: 2.9 gives 2 steps.
    const int steps = static_cast<int>(std::min(progress, 1e9f));
    // For an achievement with steps, a total comes in as steps, but ReportProgress below takes
    // progress, so it is converted.
    if (hasSteps && !isIncrement)
        progress = entry->ConvertStepsToProgress(steps);
    // It also holds this object, which must still be there when the service answers.
    const Callback<const bool&> taken = [this, name, progress, answer](const bool& success) {
        if (success) {
            LogCall("ReportAchievement", "Achievement " + name + (progress >= 100 ? " unlocked" : " reported"));
            // The report may have completed the achievement, and only a new load puts it on the
            // list.
            LoadCompletedAchievements();
        }
        answer(success);
    };
    // Steps are added only if the achievement has them and an increment was asked for. An
    // increment for one without steps goes out as plain progress.
    if (hasSteps && isIncrement)
        m_service.IncrementAchievement(entry->AndroidId, steps, taken);
    else
        m_service.ReportProgress(entry->AndroidId, progress, taken);
}

void GooglePlayAchievements::ProcessAchievementGroupProgress(const std::string& groupName, int steps,
                                                             GroupAnswer answer, bool isIncrement)
{
    constexpr const char* Call = "ProcessAchievementGroupProgress";
    const auto refuse = [&](const std::string& why) { answer({.GroupName = groupName, .ErrorMessage = why}); };
    if (!IsEnabled) {
        LogCall(Call, Disabled);
        return refuse(Disabled);
    }
    // Unlike a single report, a group is not queued for later but refused.
    if (!m_platform.IsLoggedIn()) {
        LogCall(Call, "Not logged in");
        return refuse("Not logged in to Google Play");
    }
    if (steps <= 0) {
        Debugger::Error(std::string("GooglePlayAchievements :: ") + Call + " - " + NoProgress);
        return refuse(NoProgress);
    }
    // No database gives an empty group, so both cases end in the same refusal.
    const auto group = m_database ? m_database->GetSocialIdsByGroup(groupName) : std::vector<const SocialIdEntry*>();
    if (group.empty()) {
        LogCall(Call, "Group " + groupName + " not found in database");
        return refuse("Achievement group '" + groupName + "' not found in database");
    }

    // Shared by the callbacks, as the answers may come after this method has returned. The total
    // is set before the first Send, since an answer can come inside that call and is measured
    // against it.
    const auto result = std::make_shared<AchievementGroupResult>(
        AchievementGroupResult{.GroupName = groupName, .TotalAchievements = static_cast<int>(group.size())});
    for (const SocialIdEntry* const entry : group) {
        // Each incremental achievement gets the same steps, and the others get 100: with 3 steps,
        // one of each kind gets 3 and 100.
        const float progress = entry->AchievementType == AchievementType::Incremental ? static_cast<float>(steps) : 100;
        const auto take = [result, entry, progress, answer](bool success) {
            auto& results = result->AchievementResults;
            results.push_back({entry->Name, entry->AndroidId, success, progress, entry->AchievementType});
            LogCall(Call, "Achievement '" + entry->Name + "' result: " + (success ? "SUCCESS" : "FAILED"));
            // Only the last answer finishes the group: of 3 achievements, the first two return
            // here and the third goes on.
            if (results.size() < static_cast<std::size_t>(result->TotalAchievements))
                return;
            const std::string total = std::to_string(result->TotalAchievements);
            const std::size_t failed = result->GetFailed().size();
            // One success is enough. With 2 of 3 failed the group succeeds and still carries the
            // message "2/3 achievements failed"; with all 3 failed it doesn't succeed.
            result->Success = failed < results.size();
            if (failed > 0)
                result->ErrorMessage = std::to_string(failed) + "/" + total + " achievements failed";
            answer(*result);
            LogCall(Call,
                    "Group '" + result->GroupName + "' completed: " + std::to_string(results.size() - failed) + "/"
                        + total + " successful");
        };
        Send(entry->Name, progress, take, isIncrement);
    }
}

void GooglePlayAchievements::LoadCompletedAchievements()
{
    // Sets the flag and reads its old value in one step. While a load is running, further requests
    // are dropped, not queued.
    if (std::exchange(m_isCompleteAchievementsFetching, true))
        return;
    m_service.LoadAchievements([this](const std::vector<GamesService::Achievement>& achievements) {
        // Ids are only added below, so a longer list afterwards means that something new was
        // completed.
        const std::size_t known = m_completedAchievements.size();
        for (const auto& [id, isCompleted, percent] : achievements)
            if ((isCompleted || percent >= 100) && std::ranges::count(m_completedAchievements, id) == 0) {
                m_completedAchievements.push_back(id);
                LogCall("LoadCompletedAchievements", "Achievement '" + id + "' completed");
            }
        // Cleared before the event is raised, because a listener may send reports that ask for a
        // load again, and that would be dropped.
        m_isCompleteAchievementsFetching = false;
        // CoreAchievementsManager answers this event with a new report, which can lead back to a
        // load. Raising it for an unchanged list could keep that going round.
        if (m_completedAchievements.size() > known)
            SocialPlatformEvents::OnCompletedAchievementsLoaded.Raise();
    });
}

// Answers from the loaded list without asking the service. So false can also mean that the list
// hasn't been loaded yet, or that the name is unknown; the log tells the latter.
bool GooglePlayAchievements::IsAchievementUnlocked(const std::string& name) const
{
    const auto refuse = [](const std::string& why) {
        LogCall("IsAchievementUnlocked", why);
        return false;
    };
    if (!IsEnabled)
        return refuse(Disabled);
    if (!m_database)
        return refuse("SocialIdDatabase is null");
    const SocialIdEntry* const entry = m_database->GetSocialIdByName(SocialIdType::Achievement, name);
    if (!entry)
        return refuse("Achievement '" + name + "' not found in database");
    return std::ranges::count(m_completedAchievements, entry->AndroidId) > 0;
}

void GooglePlayAchievements::ShowAchievementsUI()
{
    // Only the switch is checked here, not the login.
    if (IsEnabled)
        m_service.ShowAchievementsUI();
    else
        LogCall("ShowAchievementsUI", Disabled);
}

void GooglePlayAchievements::ResetAchievements(Answer answer)
{
    if (!IsEnabled)
        LogCall("ResetAchievements", Disabled);
    answer(IsEnabled);
}
