#pragma once

#include "engine/content/Template.h"
#include "engine/core/Colour.h"
#include "engine/drawing/Artwork.h"
#include "engine/drawing/ShapePiece.h"
#include "game/vocabulary/GameTypes.h"

// Tables of the game that come with it and are never tuned from outside. Each is read once, from the file below
// resources/ that has its name.

// How a class is judged, and what is shown besides. Percentages are 0 to 1, of all that could go right.
struct GameplaySettings {
    float veryBadPercentage = 0;
    float badPercentage = 0;
    float averagePercentage = 0;
    float goodPercentage = 0;
    float veryGoodPercentage = 0;
    bool showGrades = false; // on a marked paper
    bool enableCameraShake = false; // when something on it was marked wrongly
    bool autoAnimate = false;
    bool overrideRightWrong = false;
    bool overwrittenRight = false;
    bool hiddenVisualFeedback = false;
    Resource<Template> vipPopoutCharacterObj;
    Resource<Template> vipFlavourTextObj;
    BOOST_DESCRIBE_CLASS(GameplaySettings, (),
                         (veryBadPercentage, badPercentage, averagePercentage, goodPercentage, veryGoodPercentage,
                          showGrades, enableCameraShake, autoAnimate, overrideRightWrong, overwrittenRight,
                          hiddenVisualFeedback, vipPopoutCharacterObj, vipFlavourTextObj),
                         (), ())

    static const GameplaySettings& Instance();
};

// How many children come to the classes of one day after the other.
struct LevelData {
    struct Level {
        int amountOfStudents = 0;
        int amountOfLevels = 0; // for so many
        BOOST_DESCRIBE_CLASS(Level, (), (amountOfStudents, amountOfLevels), (), ())
    };

    std::vector<Level> levels;
    BOOST_DESCRIBE_CLASS(LevelData, (), (levels), (), ())

    static const LevelData& Instance();
};

// How each kind of class is called, and shown on the way through the day and where it is unlocked. Texts are named by
// their keys.
struct MiniGameData {
    struct MiniGame {
        MiniGameTypes type = MiniGameTypes::COUNT;
        Resource<Artwork> sprite;
        Colour segmentColour;
        std::string nameKey; // "Lesson" without one
        std::string titleKey; // on the start screen
        std::string doneKey; // what a micro game is praised with, if not with what all are
        BOOST_DESCRIBE_CLASS(MiniGame, (), (type, sprite, segmentColour, nameKey, titleKey, doneKey), (), ())
    };

    std::vector<MiniGame> miniGames;
    BOOST_DESCRIBE_CLASS(MiniGameData, (), (miniGames), (), ())

    const MiniGame& Of(MiniGameTypes type) const; // an empty one if it isn't there
    static const MiniGameData& Instance();
};

// How each kind of class is played, as a comic of a few pictures with a line of words each. Times are seconds.
struct InfoButtonConfig {
    struct LocalisedImage {
        Resource<Artwork> sprite;
        std::string stringKey;
        BOOST_DESCRIBE_CLASS(LocalisedImage, (), (sprite, stringKey), (), ())
    };
    struct InfoData {
        std::vector<MiniGameTypes> miniGameTypes;
        bool startFromLeft = true;
        std::vector<LocalisedImage> data;
        BOOST_DESCRIBE_CLASS(InfoData, (), (miniGameTypes, startFromLeft, data), (), ())
    };

    float startDelay = 0.2f;
    float inBetweenDelay = 0; // after each picture
    float buttonDelay = 0; // after all of them
    std::vector<InfoData> infoPopUpMap;
    BOOST_DESCRIBE_CLASS(InfoButtonConfig, (), (startDelay, inBetweenDelay, buttonDelay, infoPopUpMap), (), ())

    const InfoData* Of(MiniGameTypes type) const; // null if nobody needs to be told
    static const InfoButtonConfig& Instance();
};

// What each outfit of the children is made of: pieces that follow the limbs in the order in which the Outfit of a
// child's figure names them. One that isn't there, such as "default", leaves them in their own clothes.
struct StudentCosmeticHandlerData {
    struct CosmeticData {
        std::string cosmeticID;
        std::vector<std::string> covers; // parts of the figure, by their paths from its hips, for which it has no room
        std::vector<ShapePiece> mesh;
        BOOST_DESCRIBE_CLASS(CosmeticData, (), (cosmeticID, covers, mesh), (), ())
    };

    std::vector<CosmeticData> cosmetics;
    BOOST_DESCRIBE_CLASS(StudentCosmeticHandlerData, (), (cosmetics), (), ())

    static const StudentCosmeticHandlerData& Instance();
};
