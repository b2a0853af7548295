/*
 * Tells whether a question's picture exists by asking the image loader for its id within the
 * category that is parsed from the question's sheet text.
 */
#include "minigames/questions/QuestionData.h"

#include "minigames/questions/ImageLoader.h"
#include "minigames/questions/QuestionsManager.h"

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
    // Either of the two drawings is enough.
    return ImageLoader::IsValid(correctID, Category()) || ImageLoader::IsValid(wrongID, Category());
}
