/*
 * Tells which category a sheet row names and whether ImageLoader can find its picture there; for a
 * drawing, either the right or the wrong picture will do.
 */
#include "game/questions/QuestionData.h"

#include "game/questions/ImageLoader.h"
#include "game/questions/QuestionsManager.h"

std::optional<QuestionCategory> BaseQuestionData::Category() const
{
    return QuestionsManager::ParseSheetStringToCategory(category);
}

bool ImageTextQuestionData::HasItsPicture() const
{
    return ImageLoader::IsValid(image, Category());
}

bool MissingLetterData::HasItsPicture() const
{
    return ImageLoader::IsValid(image, Category());
}

bool DrawingQuestionData::HasItsPicture() const
{
    return ImageLoader::IsValid(correctID, Category()) || ImageLoader::IsValid(wrongID, Category());
}
