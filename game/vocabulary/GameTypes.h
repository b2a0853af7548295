#pragma once

#include "engine/fields/Values.h"

#include <boost/describe/enum.hpp>

// What the game's parts tell each other about. Saved games, settings documents and the publisher know these by name,
// lists of them in saved games by number: neither may change.

// The kinds of class, of which COUNT is none.
BOOST_DEFINE_ENUM_CLASS(MiniGameTypes, PENCIL_SHARPENING, ASK_THE_CLASS, MARKING_TEXT, MARKING_MISSING_TEXT,
                        MARKING_IMAGE_TEXT, MARKING_DRAWING, MARKING_ARTSANDCRAFT, CHEATING, CLEAN_BLACKBOARD,
                        BREAK_UP_FIGHT, HALL_MONITOR, BODY_SCAN, PUNISHING, COUNT)
template <> inline constexpr bool StoredAsNumber<MiniGameTypes> = true;

// What a lesson is about; QuestionsManager::Category.
enum class QuestionCategory { GENERALKNOWLEDGE, FOOD, SCIENCE, GEOGRAPHY, TVFILM, SPORT, BUSINESS, FAMOUSPEOPLE };
BOOST_DESCRIBE_ENUM(QuestionCategory, GENERALKNOWLEDGE, FOOD, SCIENCE, GEOGRAPHY, TVFILM, SPORT, BUSINESS, FAMOUSPEOPLE)
template <> inline constexpr bool StoredAsNumber<QuestionCategory> = true;

// How a question is asked; QuestionsManager::QuestionType.
enum class QuestionType { IMAGE_TEXT, TEXT, MISSING_LETTER, DRAWING, ASK_THE_CLASS, ARTS_AND_CRAFT };
BOOST_DESCRIBE_ENUM(QuestionType, IMAGE_TEXT, TEXT, MISSING_LETTER, DRAWING, ASK_THE_CLASS, ARTS_AND_CRAFT)

// CharacterSelectionManager::TeacherType.
enum class TeacherType { None, Male, Female };
BOOST_DESCRIBE_ENUM(TeacherType, None, Male, Female)

// How sharp a pencil is; Pencil::TipState.
enum class PencilTipState { BLUNT, STILL_BLUNT, MIDDLE, NEARLY_SHARP, PERFECT };
BOOST_DESCRIBE_ENUM(PencilTipState, BLUNT, STILL_BLUNT, MIDDLE, NEARLY_SHARP, PERFECT)

enum class CraftGrade { GRADE_A, GRADE_C, GRADE_F, COUNT };
BOOST_DESCRIBE_ENUM(CraftGrade, GRADE_A, GRADE_C, GRADE_F, COUNT)

// What is found in a pocket; BodyCheckItemData::ItemQuality.
enum class ItemQuality { GOOD, QUESTIONABLE, BAD };
BOOST_DESCRIBE_ENUM(ItemQuality, GOOD, QUESTIONABLE, BAD)

// PunishmentMinigame::PunishmentType.
enum class PunishmentType { SLIME, TRAPDOOR, PIES, HANG_STUDENTS, NONE };
BOOST_DESCRIBE_ENUM(PunishmentType, SLIME, TRAPDOOR, PIES, HANG_STUDENTS, NONE)

// What the player chose to do in a class; MinigameFinishedEvent::ChoiceContext.
enum class ChoiceContext {
    NO_CHOICE,
    SPRAY,
    TASER,
    SEND_TO_PRINCIPAL,
    RELEASED,
    BREAK_FIGHT,
    WRONG_ANSWER,
    RIGHT_ANSWER,
    PAT_DOWN,
    LET_GO,
    SLIME,
    TRAPDOOR,
    PIES,
    HANG,
    LET_GO_EARLY
};
BOOST_DESCRIBE_ENUM(ChoiceContext, NO_CHOICE, SPRAY, TASER, SEND_TO_PRINCIPAL, RELEASED, BREAK_FIGHT, WRONG_ANSWER,
                    RIGHT_ANSWER, PAT_DOWN, LET_GO, SLIME, TRAPDOOR, PIES, HANG, LET_GO_EARLY)

// The places of a classroom that can be furnished; LectovaClassroomCosmeticData::ClassroomCosmeticType.
enum class ClassroomCosmeticType { BLACKBOARD, DECORATION, PET, DESK, NONE };
BOOST_DESCRIBE_ENUM(ClassroomCosmeticType, BLACKBOARD, DECORATION, PET, DESK, NONE)

// Whose things a shop sells; LectovaCosmeticManager::CosmeticCategory.
enum class CosmeticCategory { TEACHER, STUDENT, CLASSROOM };
BOOST_DESCRIBE_ENUM(CosmeticCategory, TEACHER, STUDENT, CLASSROOM)
