/*
 * Checks the base layer that the rest of the program stands on: where log lines go, what the
 * configuration answers, how prefabs are counted, how singletons come and go, and how other
 * threads reach the main thread. The fixture puts its own configuration, data folder, crash report
 * and log listener into global places, and the tests compare what arrives in `console` and
 * `trail`. Since those places refer to members of the fixture, it has to take everything out again
 * before it is destroyed.
 */
#include "boot/ActionsDispatcher.h"
#include "boot/BuildTime.h"
#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "boot/GenericConfig.h"
#include "boot/PrefabTypes.h"
#include "boot/QXConfig.h"
#include "boot/Singleton.h"
#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "engine/ui/Canvas.h"
#include "tests/Pass.h"
#include "tests/TempFolder.h"
#include "tests/TestResources.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

struct TimetableConfig {
    int lessons = 6;
};
// Lists the members by name, so that a reader of JSON can fill them. It has to stand in the same
// namespace as the struct, and a field that isn't listed is not part of the description.
BOOST_DESCRIBE_STRUCT(TimetableConfig, (), (lessons))

namespace {

struct Trail : Debugger::CrashReport {
    void LogMessage(const std::string& line) override { lines.push_back(line); }
    void LogException(const std::exception& exception) override { lines.push_back(exception.what()); }
    std::vector<std::string> lines;
};

class Registrar : public MonoSingleton<Registrar> {
public:
    // Counts the calls of Init, to show that an instance is set up once and not again when it is
    // asked for.
    int begun = 0;

protected:
    void Init() override { ++begun; }
};

// Derives from Registrar and not from a MonoSingleton of its own, so both share the one place for
// an instance.
class HeadRegistrar : public Registrar { };

class SchoolRules : public Singleton<SchoolRules> {
public:
    void Init() override { ++read; }
    int read = 0;
};

class Ground : public testing::Test {
protected:
    Ground()
    {
        QXConfig::Use(&config);
        Files::UseFolder(folder / "");
        Debugger::SetCrashReport(&trail);
        listener = Log::AddListener([this](LogKind, std::string_view text) { console.emplace_back(text); });
    }
    ~Ground() override
    {
        Log::RemoveListener(listener);
        Debugger::SetCrashReport(nullptr);
        // Closes the log while the folder still exists, as members are destroyed only after this
        // body has run.
        Debugger::CloseFileStream();
        QXConfig::Use(nullptr);
    }

    TempFolder folder;
    QXConfig config;
    Trail trail;
    std::vector<std::string> console;
    int listener = 0;
};

} // namespace

TEST_F(Ground, LinesReachWhereTheirAreaAndWeightLetThem)
{
    const TestResources resources;
    resources.Add("DebuggerSettings/DebuggerSettings",
                  R"({ "m_debuggerSettings": [ { "m_debugSystem": "ADS", "m_isEnabled": false } ] })");
    Debugger::Init();
    Debugger::Log("on", SharedSystems::CORE);
    Debugger::Log("off", SharedSystems::ADS);
    Debugger::Warning("careful", SharedSystems::ADS);
    Debugger::Error("broken");
    Debugger::Log("nowhere", 999);
    Debugger::Assert(false, "untrue");
    // ADS is switched off, which stops its message but not its warning. 999 belongs to no area and
    // doesn't reach the console. A failed assertion arrives as an error.
    EXPECT_THAT(console, ElementsAre("\nCORE :: on", "\nADS :: careful", "\nERROR :: broken", "\nERROR :: untrue"));
    // The crash report gets all six lines, whatever the settings say. Those without a known area
    // are filed under DEFAULT.
    EXPECT_THAT(trail.lines,
                ElementsAre("MESSAGE CORE :: on", "MESSAGE ADS :: off", "WARNING ADS :: careful",
                            "ERROR DEFAULT :: broken", "MESSAGE DEFAULT :: nowhere", "ERROR DEFAULT :: untrue"));
    // The stream is closed first, so that lines still in its buffer are in the file when it is
    // read.
    Debugger::CloseFileStream();
    EXPECT_THAT(*Files::Read(folder / "quorvel_log.txt"), HasSubstr(" :: MESSAGE :: CORE :: on\n"));
    EXPECT_THAT(*Files::Read(folder / "quorvel_log.txt"), Not(HasSubstr("careful")));

    Debugger::Init({"LESSONS", "BREAKS"});
    // A second Init keeps the log of the first under another name before it begins a new one.
    EXPECT_THAT(*Files::Read(folder / "previous_quorvel_log.txt"), HasSubstr("CORE :: on"));
    // Areas of a game are numbered on from COUNT in the order in which Init got their names:
    // LESSONS is COUNT, BREAKS is COUNT + 1.
    constexpr int Lessons = SharedSystems::COUNT, Breaks = Lessons + 1; // of this game alone
    Debugger::SetLoggingEnabled(false, Breaks);
    console.clear();
    Debugger::Log("begin", Lessons);
    Debugger::Log("begin", Breaks);
    EXPECT_THAT(console, ElementsAre("\nLESSONS :: begin"));

    config.m_core.m_debugMode = SdkDebugMode::NON_DEBUG;
    console.clear();
    Debugger::Error("quiet");
    // NON_DEBUG silences the console even for errors, but the crash report still hears of them.
    EXPECT_TRUE(console.empty());
    EXPECT_EQ(trail.lines.back(), "ERROR DEFAULT :: quiet");
}

TEST_F(Ground, ConfigurationAnswersWhatFollowsFromIt)
{
    config.m_core.m_applicationVersion = "1.4";
    config.m_build.m_buildNumber = 57;
    config.m_build.m_buildNumberOffset = 100;
    // The last part is the build number plus its offset, 57 + 100 = 157.
    EXPECT_EQ(QXConfig::Build().BuildVersion(), "1.4.157");
    config.m_core.m_productName = "My Game!";
    // The space turns into an underscore and the exclamation mark is left out.
    EXPECT_EQ(QXConfig::Core()->GameName(), "My_Game");
    config.m_loading.m_sceneToLoad = "Assets/Scenes/Main.scene";
    EXPECT_EQ(QXConfig::Loading().SceneToLoad(), "Main");
    config.m_core.ForceSdkEnvironment(SdkEnvironment::PRODUCTION);
    EXPECT_EQ(QXConfig::Core()->Environment(), SdkEnvironment::PRODUCTION);
    config.m_core.m_debugMode = SdkDebugMode::NON_DEBUG;
    // With NON_DEBUG the environment that was forced above no longer counts.
    EXPECT_EQ(QXConfig::Core()->Environment(), SdkEnvironment::DEVELOPMENT);
    QXConfig::Use(nullptr);
    EXPECT_NE(QXConfig::Instance(), nullptr); // the one that ships
    EXPECT_EQ(QXConfig::Localisation().SpreadsheetLanguageCodes().front(), "en_GB");
    EXPECT_THAT(QXConfig::Localisation().ExportedLanguages().at("pt_PT"), ElementsAre("pt", "pt_PT"));
    EXPECT_GT(BuildTime::BUILD_TIME, 1'700'000'000'000);
}

TEST_F(Ground, EachPieceOfAGameHasSettingsOfItsOwn)
{
    const TestResources resources;
    // That nothing was found is not remembered: the same call succeeds as soon as the resource is
    // there, under "Configs/" and the name of the type.
    EXPECT_EQ(GenericConfig<TimetableConfig>::Instance(), nullptr);
    resources.Add("Configs/TimetableConfig", R"({ "lessons": 4 })");
    ASSERT_NE(GenericConfig<TimetableConfig>::Instance(), nullptr);
    EXPECT_EQ(GenericConfig<TimetableConfig>::Instance()->lessons, 4);
}

TEST_F(Ground, TemplatesOfTheSdkAreKeptWhileTheyAreUsed)
{
    const TestResources resources;
    resources.Add("Prefabs/Core/InfoPopup", R"({ "name": "InfoPopup" })");
    AddressablePrefab& popUp = PrefabTypes::InfoPopup;
    EXPECT_EQ(popUp.GroupName(), PrefabGroups::FREQUENT_CORE_POPUPS);
    EXPECT_NE(popUp.LoadPrefab(), nullptr);
    EXPECT_NE(popUp.LoadPrefab(), nullptr);
    popUp.Unload();
    // Both loads were counted, so the first Unload leaves one. The second brings it to zero
    // quietly, and a third only complains and doesn't go below zero.
    EXPECT_EQ(popUp.InstanceCount(), 1);
    popUp.Unload();
    EXPECT_TRUE(console.empty());
    popUp.Unload();
    EXPECT_THAT(console, ElementsAre(HasSubstr("being unloaded when it already has no instances")));
    EXPECT_EQ(popUp.InstanceCount(), 0);
    EXPECT_EQ(PrefabTypes::SplashScreen.LoadPrefab(), nullptr);
    EXPECT_THAT(console.back(), HasSubstr("Failed to load asset at path Assets/Tovalo/Prefabs/Loading/SplashScreen"));
}

TEST_F(Ground, ThereIsOneOfASingleton)
{
    World world;
    Registrar* const first = Registrar::Instance();
    EXPECT_TRUE(Registrar::IsTemporary());
    SceneObject* const other = SceneObject::Create("other");
    other->Add<Canvas>();
    // The component that comes second is removed, but its object and the Canvas on it stay.
    const Ref<Registrar> second = other->Add<Registrar>();
    EXPECT_FALSE(second);
    EXPECT_FALSE(other->Get<Registrar>());
    EXPECT_TRUE(other->Get<Canvas>());
    EXPECT_THAT(console.back(), HasSubstr("Registrar is already exist! Destroying self..."));
    world.DestroyScene();
    // The instance outlives the scene, and it is the same one, not a new one that took its place.
    EXPECT_EQ(Registrar::Instance(), first);
    EXPECT_EQ(first->begun, 1);
    // Asking for the derived type neither converts nor replaces the Registrar that is there. Only
    // once that is destroyed does the same call make a HeadRegistrar, which Instance() then
    // returns too.
    EXPECT_EQ(Registrar::GetTypedInstance<HeadRegistrar>(), nullptr); // the one that there is is only a registrar
    first->Owner()->DestroyNow();
    HeadRegistrar* const head = Registrar::GetTypedInstance<HeadRegistrar>();
    EXPECT_EQ(Registrar::Instance(), head);
    EXPECT_EQ(head->begun, 1);
    head->Owner()->DestroyNow();

    EXPECT_FALSE(SchoolRules::Exist());
    EXPECT_EQ(&SchoolRules::Instance(), &SchoolRules::Instance());
    EXPECT_EQ(SchoolRules::Instance().read, 1);
    world.SendQuit();
    // After the program has been told to quit, asking no longer makes a new instance.
    EXPECT_EQ(Registrar::Instance(), nullptr);
}

TEST_F(Ground, OtherThreadsReachTheMainThreadWithTheNextFrame)
{
    World world;
    Time::Reset(true);
    ActionsDispatcher::Initialize();
    ActionsDispatcher::Initialize();
    // The second Initialize adds no second object to the world.
    EXPECT_EQ(world.Roots().size(), 1u);
    std::vector<int> order;
    ActionsDispatcher::RunOnMainThread([&] { order.push_back(0); });
    EXPECT_THAT(order, ElementsAre(0));
    std::thread([&] {
        // The first action throws, to show that the ones queued behind it still run.
        ActionsDispatcher::RunOnMainThread([] { throw std::runtime_error("on purpose"); });
        for (int i = 1; i < 4; ++i)
            ActionsDispatcher::RunOnMainThread([&, i] { order.push_back(i); });
    }).join();
    // The thread has ended, and still nothing it asked for has run. All of it waits for the main
    // thread, so `order` needs no lock.
    EXPECT_EQ(order.size(), 1u);
    Pass(1 / 60.0);
    EXPECT_THAT(order, ElementsAre(0, 1, 2, 3));
}
