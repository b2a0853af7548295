/*
 * Turns the image name of a question into artwork. One path is worked out for both LoadSprite and
 * IsValid, so the check and the loading look in the same places, and a name without a resource can
 * still be drawn as an emoji.
 */
#include "game/questions/ImageLoader.h"

#include "boot/Debugger.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Font.h"

namespace {

std::string PathOf(const std::string& imageName, std::optional<QuestionCategory> category)
{
    const std::string path =
        "QuestionImages/" + std::string(ImageLoader::GetFolderNameFromCatagory(category)) + "/" + imageName;
    const std::string icon = "Icons/" + imageName;
    // "Cat" for food becomes Icons/Cat only if QuestionImages/Food/Cat is missing. If neither
    // exists the category's path comes back, so callers still have to check it.
    return !Resources::Has(path) && Resources::Has(icon) ? icon : path;
}

bool IsEmoji(const std::string& text)
{
    TextLayout layout;
    layout.Set(text, {.font = "Emoji", .rich = false});
    // A word fails on the number of letters, a plain letter on the colour of its font.
    return layout.Letters().size() == 1 && layout.Looks()[layout.Letters()[0].look].font->IsColoured();
}

} // namespace

Keep<const Artwork> ImageLoader::LoadSprite(const std::string& imageName, std::optional<QuestionCategory> category)
{
    const std::string path = PathOf(imageName, category);
    if (Resources::Has(path))
        return Artwork::Load(path);
    if (IsEmoji(imageName))
        return Artwork::FromText(R"({ "pieces": [ { "kind": "Text", "text": ")" + imageName
                                     + R"(", "style": { "font": "Emoji", "size": 80 } } ] })",
                                 imageName);
    Debugger::Error(path + "is invalid");
    return nullptr;
}

bool ImageLoader::IsValid(const std::string& imageName, std::optional<QuestionCategory> category)
{
    return !imageName.empty() && (Resources::Has(PathOf(imageName, category)) || IsEmoji(imageName));
}

std::string_view ImageLoader::GetFolderNameFromCatagory(std::optional<QuestionCategory> category)
{
    // The number of the category is the index, so the order here must match QuestionCategory.
    constexpr std::string_view Folders[] = {"GeneralKnowledge", "Food",  "Science",  "Geography",
                                            "TVAndFilm",        "Sport", "Business", "FamousPeople"};
    return Folders[static_cast<int>(category.value_or(QuestionCategory::BUSINESS))];
}
