#include "analytics/pipelines/EventValidator.h"
#include "analytics/vocabulary/AnalyticParameterTypes.h"
#include "boot/AudioSoundList.h"
#include "boot/DebuggerSettings.h"
#include "boot/QXConfig.h"
#include "boot/TextManager.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioMixer.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/core/Guard.h"
#include "engine/drawing/Artwork.h"
#include "engine/drawing/Shape.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/fields/Json.h"
#include "engine/fields/Records.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/ui/Label.h"
#include "game/GameAssets.h"
#include "game/GameDocuments.h"
#include "game/questions/QuestionLocalization.h"
#include "game/questions/QuestionsData.h"
#include "game/TilbaGameSettings.h"
#include "game/TovaloBootManager.h"
#include "screens/AllComponents.h"
#include "settings/Catalogue.h"
#include "settings/GameSettings.h"
#include "social/SocialIdDatabase.h"
#include "tests/Complaints.h"
#include "toolkit/EventsQueue.h"
#include "toolkit/PopUpBase.h"
#include "toolkit/ScreenTransitions.h"
#include "toolkit/UIAnimator.h"
#include "toolkit/UITextLookup.h"

#include <boost/json/value.hpp>
#include <gtest/gtest.h>

#include <array>
#include <bit>
#include <filesystem>
#include <regex>

// Everything in resources/ is read here the way the game reads it, and whatever that brings to the log is a mistake in
// the content. A new kind of file needs a line in `Readers`, a component whose fields can be wrong in a way that only
// it knows one in `LookAtComponents`.

namespace {

template <class T> void LookAt(const SceneObject& top, void (*look)(T&))
{
    top.ForEachInChildren<T>(true, look);
}

void LookAtComponents(const SceneObject& top)
{
    LookAt<Animator>(top, [](Animator& animator) { animator.BindAll(); });
    LookAt<ScreenTransitions>(top, [](ScreenTransitions& transitions) {
        const auto look = [&](bool isPlayed, const std::string& state) {
            if (isPlayed && !transitions.Get<Animator>()->HasState(state))
                Log::Error("the screen can't come or go with \"" + state + "\"");
        };
        const auto lookAtBoth = [&](const ScreenTransitionData& transition) {
            look(transition.hasIntro, transition.introAnimation);
            look(transition.hasOutro, transition.outroAnimation);
        };
        lookAtBoth(transitions.GenericTransition());
        for (const auto& specific : transitions.GetSpecificTransitions())
            lookAtBoth(specific.transition);
    });
    LookAt<Shape>(top, [](Shape& shape) {
        for (const ColourMix& colour : shape.MeshFor(Mesh::Coarse)->colours)
            if (shape.IsActive() && shape.Owner()->GetInParents<Palette>()) // hair alone has none
                shape.Resolve(colour);
    });
    LookAt<Label>(top, [](Label& label) {
        if (std::ranges::any_of(label.Text(), [](unsigned char letter) { return std::isalpha(letter); }))
            Log::Error("\"" + label.Text() + "\" belongs into Configs/Localisation, and its key into a UITextLookup");
    });
    LookAt<UITextLookup>(top, [](UITextLookup& lookup) {
        static const TextManager English("en");
        if (English.Get(lookup.Key(), "?") == "?")
            Log::Error("there is no text \"" + lookup.Key() + "\"");
    });
}

template <class T> void ReadContent(const std::string& path)
{
    T::FromText(Resources::Read(path, T::Ending).value(), path);
}

void ReadTemplate(const std::string& path)
{
    const World world;
    const Keep<const Template> read = Template::FromText(Resources::Read(path).value(), path);
    LookAtComponents(*read->Build(nullptr, path));
}

void TellUnknown(const std::vector<std::string>& fields)
{
    for (const std::string& field : fields)
        Log::Error("there is no field \"" + field + "\"");
}

// A document that is a plain record: settings, tables, tuning.
template <class Record> Record ReadPlain(const std::string& path)
{
    Record record;
    std::vector<std::string> unknown;
    ReadRecordOrThrow(Resources::Read(path).value(), record, &unknown);
    TellUnknown(unknown);
    return record;
}
template <class Record> void ReadDocument(const std::string& path)
{
    ReadPlain<Record>(path);
}

// What it names by text would simply never come if the name were wrong.
void ReadConfiguration(const std::string& path)
{
    QXConfig config = ReadPlain<QXConfig>(path);
    for (const std::string& step : config.m_core.m_bootOrderQueue)
        if (std::ranges::find(BootSteps::All, step) == std::end(BootSteps::All))
            Log::Error("there is no start-up step \"" + step + "\"");
    for (const std::string& popUp : config.m_input.m_popUpsToStopInput) {
        const ComponentType* const type = FindComponentType(popUp);
        if (!type || !type->create || !dynamic_cast<PopUpBase*>(Keep<Component>(type->create()).get()))
            Log::Error("there is no pop-up class \"" + popUp + "\"");
    }
    for (const std::string& file :
         {"Scenes/" + config.m_loading.SceneToLoad(), config.m_audio.m_audioMixer, config.m_audio.m_audioSoundList})
        if (!Resources::Has(file))
            Log::Error("there is no file \"" + file + "\"");
    QXConfig::Use(&config);
    TovaloBootManager::CreateBank(); // says itself if there is none of that name
    QXConfig::Use(nullptr);
}

void ReadCatalogue(const std::string& path)
{
    std::vector<std::string> unknown;
    const Catalogue catalogue(Resources::Read(path).value(), &unknown);
    TellUnknown(unknown);
    for (const Product* const product : catalogue.GetAllShopProducts(true)) {
        for (const Product::Cost& cost : product->costs)
            if (!catalogue.GetCurrencyWithCode(cost.relatedCode))
                Log::Error(product->code + " costs \"" + cost.relatedCode + "\", which is no currency");
        for (const Product::SideEffect& effect : product->sideEffects)
            if (!catalogue.GetCurrencyWithCode(effect.relatedCode) && !catalogue.GetInventoryItem(effect.relatedCode))
                Log::Error(product->code + " gives \"" + effect.relatedCode + "\", which there isn't");
    }
    for (const ProductSpecialOffer& offer : catalogue.SpecialOffers())
        if (!catalogue.GetProductWithCode(offer.productCode))
            Log::Error("the offer \"" + offer.title + "\" is for \"" + offer.productCode + "\", which there isn't");
}

// Each text by its key, with the places that it leaves for names and numbers: "GameScreen.Days {0}".
void ListTexts(const boost::json::value& text, const std::string& key, std::set<std::string>& list)
{
    if (const auto* const area = text.if_object()) {
        for (const auto& [name, inner] : *area)
            ListTexts(inner, key + (key.empty() ? "" : ".") + std::string(name), list);
        return;
    }
    std::string places;
    for (const char digit : std::string_view("0123456789"))
        if (text.is_string() && text.get_string().find(std::string{'{', digit}) != std::string::npos)
            places += {' ', '{', digit, '}'};
    list.insert(key + places);
}

// A language says the same as English: what it lacks, nobody fills in.
void ReadLanguage(const std::string& path)
{
    const auto read = [](const std::string& language) {
        const boost::json::value root = ParseJson(Resources::Read(language).value());
        if (!language.ends_with("Localisation_" + std::string(root.at("locale").as_string())))
            Log::Error("it is for another language than its name says");
        std::set<std::string> texts;
        ListTexts(root.at("text"), "", texts);
        return texts;
    };
    std::vector<std::string> different;
    std::ranges::set_symmetric_difference(read(path), read("Configs/Localisation/Localisation_en"),
                                          std::back_inserter(different));
    for (const std::string& text : different)
        Log::Error("only in this language, or only in English: " + text);
}

void ReadParameterDefinitions(const std::string& path)
{
    const auto names = std::bit_cast<std::array<const char*, sizeof(Wire) / sizeof(const char*)>>(Wire);
    const auto definitions = EventValidator::ReadDefinitions(Resources::Read(path).value()).value();
    for (const auto& [field, definition] : definitions)
        if (std::ranges::find(names, field) == names.end())
            Log::Error("no event has a \"" + field + "\"");
}

struct Reader {
    std::string_view folder; // or the file, without its ending
    std::string_view ending;
    void (*read)(const std::string& path);
};

const Reader Readers[] = {
    {"Prefabs/", ".json", &ReadTemplate},
    {"Scenes/", ".json", &ReadTemplate},
    {"Animations/", ".json", &ReadContent<ClipLibrary>},
    {"Artwork/", ".json", &ReadContent<Artwork>},
    {"Icons/", ".json", &ReadContent<Artwork>},
    {"Sounds/Mixer", ".json", &ReadContent<AudioMixer>},
    {"Sounds/SoundList", ".json", &ReadDocument<AudioSoundList>},
    {"Sounds/", ".ogg", &ReadContent<AudioClip>},
    {"Fonts", ".json", &ReadDocument<std::map<std::string, std::string>>},
    {"TovaloConfiguration", ".json", &ReadConfiguration},
    {"DebuggerSettings/", ".json", &ReadDocument<DebuggerSettings>},
    {"GameplaySettings", ".json", &ReadDocument<GameplaySettings>},
    {"LevelData", ".json", &ReadDocument<LevelData>},
    {"MiniGameData", ".json", &ReadDocument<MiniGameData>},
    {"Configs/Localisation/", ".json", &ReadLanguage},
    {"Configs/tilba_cache", ".json", &ReadCatalogue},
    {"Configs/SocialIds", ".json", &ReadDocument<SocialIdDatabase>},
    {"Configs/EventValidatorCache", ".json", &ReadParameterDefinitions},
    {"FirebaseConfigs/CoreSettings", ".json", &ReadDocument<GameSettings>},
    {"FirebaseConfigs/AppUpdateSettings", ".json", &ReadDocument<AppUpdateSettings>},
    {"FirebaseConfigs/TilbaGameSettings", ".json", &ReadDocument<TilbaGameSettings>},
    {"FirebaseConfigs/PostTilbaGameSettings", ".json", &ReadDocument<PostTilbaGameSettings>},
    {"FirebaseConfigs/ScannerMiniGameSettings", ".json", &ReadDocument<ScannerMiniGameSettings>},
    {"FirebaseConfigs/ShopSettings", ".json", &ReadDocument<ShopSettings>},
    {"SupportedQuestionLanguages", ".json", &ReadDocument<QuestionLocalization>},
    {"Questions/Minigame_Text", ".json", &ReadContent<QuestionDataText>},
    {"Questions/Minigame_ImageText", ".json", &ReadContent<QuestionDataImageText>},
    {"Questions/Minigame_MissingLetter", ".json", &ReadContent<QuestionDataMissingLetter>},
    {"Questions/Minigame_Drawing", ".json", &ReadContent<QuestionDataDrawing>},
    {"Questions/Minigame_AskClass", ".json", &ReadContent<QuestionDataAskTheClass>},
};

} // namespace

TEST(Content, IsReadWithoutComplaint)
{
    ListAllComponents();
    Complaints complaints;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Resources::Folder())) {
        if (!entry.is_regular_file())
            continue;
        const std::string file = entry.path().lexically_relative(Resources::Folder());
        const auto reader = std::ranges::find_if(
            Readers, [&](const Reader& r) { return file.starts_with(r.folder) && file.ends_with(r.ending); });
        if (reader == std::end(Readers))
            complaints.push_back("nothing reads it");
        else
            Guard("reading", [&] { reader->read(file.substr(0, file.size() - reader->ending.size())); });
        for (const std::string& complaint : complaints)
            ADD_FAILURE() << file << ": " << complaint;
        complaints.clear();
    }
}

TEST(Content, HasAPictureForEveryKindOfClass)
{
    ListAllComponents();
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<MiniGameTypes>>([](auto kind) {
        const bool isKind = kind.value != MiniGameTypes::COUNT;
        EXPECT_EQ(MiniGameData::Instance().Of(kind.value).sprite.Path().empty(), !isKind) << kind.name;
    });
}

// Those that code plays by name: a play would meet some of them only once in many days.
TEST(Content, HasEveryStateThatFiguresAreAskedFor)
{
    ListAllComponents();
    World world;
    const std::regex state(R"re("((Character|Anim|Teacher|CharSelect)[-_][^"]+)")re");
    for (const auto& [code, figure] : {std::pair{"game/Student.cpp", "Prefabs/Students/Ada"},
                                       std::pair{"game/Teacher.cpp", "Prefabs/Teachers/Female"}}) {
        const std::string text = Files::Read(Resources::Folder().parent_path() / code).value();
        const Animator& animator = *Template::Load(figure)->Instantiate()->GetInChildren<UIAnimator>()->Get<Animator>();
        int found = 0;
        for (std::sregex_iterator match(text.begin(), text.end(), state), end; match != end; ++match, ++found)
            EXPECT_TRUE(animator.HasState((*match)[1].str())) << code << ": " << (*match)[1];
        EXPECT_GT(found, 10) << code;
    }
}

TEST(Content, HasNoSoundThatNobodyHears)
{
    std::string all;
    for (const std::string& path : Resources::All(""))
        all += Resources::Read(path).value();
    for (const std::string& sound : Resources::All("Sounds", ".ogg"))
        EXPECT_NE(all.find('"' + sound + '"'), all.npos) << sound;
}
