#pragma once

#include "engine/content/Resource.h"
#include "engine/core/Colour.h"
#include "engine/drawing/Artwork.h"

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include <string>
#include <string_view>
#include <vector>

enum class SocialIdType { Achievement };
BOOST_DESCRIBE_ENUM(SocialIdType, Achievement)
enum class AchievementType { Basic, Incremental };
BOOST_DESCRIBE_ENUM(AchievementType, Basic, Incremental)

// What the code calls by a name of its own, and how the games services call it.
struct SocialIdEntry {
    SocialIdType Type = SocialIdType::Achievement;
    std::string Name;
    std::string AndroidId;
    std::string IOSId;
    ::AchievementType AchievementType = ::AchievementType::Basic;
    int TotalSteps = 1;
    std::string GroupID; // entries of one group are reported together

    // How the page of all achievements shows it
    std::string Text; // "Achievements.Text" is its title, "Achievements.TextTask" what there is to do
    Resource<Artwork> Icon;
    ::Colour Colour;

    float ConvertStepsToProgress(int currentSteps) const; // percent
};
BOOST_DESCRIBE_STRUCT(SocialIdEntry, (),
                      (Type, Name, AndroidId, IOSId, AchievementType, TotalSteps, GroupID, Text, Icon, Colour))

// The list of them that comes with the game.
struct SocialIdDatabase {
    std::vector<SocialIdEntry> entries;

    const SocialIdEntry* GetSocialIdByName(SocialIdType type, std::string_view name) const;
    std::vector<const SocialIdEntry*> GetSocialIdsByGroup(std::string_view groupName) const;
};
BOOST_DESCRIBE_STRUCT(SocialIdDatabase, (), (entries))
