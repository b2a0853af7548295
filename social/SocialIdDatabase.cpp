/*
 * Searches the achievement list entry by entry and turns steps into a percentage. The pointers it
 * hands out lead into the entries vector, so they last only while that stays as it is.
 */
#include "social/SocialIdDatabase.h"

#include <algorithm>

float SocialIdEntry::ConvertStepsToProgress(int currentSteps) const
{
    // 3 of 4 steps give 75, and 9 of 4 stop at 100; a TotalSteps of 0 counts as 1, so nothing is
    // divided by zero.
    return std::min(static_cast<float>(currentSteps) * 100 / static_cast<float>(std::max(TotalSteps, 1)), 100.0f);
}

const SocialIdEntry* SocialIdDatabase::GetSocialIdByName(SocialIdType type, std::string_view name) const
{
    const auto found = std::ranges::find_if(
        entries, [&](const SocialIdEntry& entry) { return entry.Type == type && entry.Name == name; });
    return found == entries.end() ? nullptr : &*found;
}

std::vector<const SocialIdEntry*> SocialIdDatabase::GetSocialIdsByGroup(std::string_view groupName) const
{
    std::vector<const SocialIdEntry*> group;
    for (const SocialIdEntry& entry : entries)
        if (entry.GroupID == groupName)
            group.push_back(&entry);
    return group;
}
