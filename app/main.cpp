#include "boot/ActionsDispatcher.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/content/Scenes.h"
#include "engine/core/Log.h"
#include "engine/Engine.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "engine/window/Device.h"
#include "engine/window/Focus.h"
#include "engine/window/Window.h"
#include "game/startup/TovaloInitialiser.h"
#include "kit/AllComponents.h"
#include "minigames/ClassCommand.h"
#include "minigames/TeachCommand.h"
#include "platform/AnswerLater.h"
#include "platform/NetworkCommand.h"
#include "savedata/SavedCommand.h"

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <string>
#include <system_error>

namespace {

constexpr const char* Help = R"(Lectova: a school day in small games, played with the mouse as the finger.

  --data DIR      keeps the player's data there, to start fresh or to go on
  --script FILE   plays a file of touches without a display; exits with 0 when all of it came true
  --help          this text
)";

constexpr const char* Icon = "Icons/Apple";
constexpr double LongestGoodbye = 2; // seconds, for what the player's other devices must know

struct Arguments {
    std::filesystem::path data, script;
};

Arguments Read(int count, char** words)
{
    Arguments arguments;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--help") {
            std::fputs(Help, stdout);
            std::exit(0);
        }
        if ((word != "--data" && word != "--script") || i + 1 == count) {
            std::fprintf(stderr, "not understood: %s\n\n%s", words[i], Help);
            std::exit(2);
        }
        (word == "--data" ? arguments.data : arguments.script) = words[++i];
    }
    return arguments;
}

std::filesystem::path TemporaryFolder()
{
    std::string name = std::filesystem::temp_directory_path() / "lectova-XXXXXX";
    if (!mkdtemp(name.data())) // nobody else can make it first, or look inside
        throw std::system_error(errno, std::system_category(), name);
    return name;
}

void Begin()
{
    ActionsDispatcher::Initialize();
    TovaloInitialiser::RegisterBackEnds();
    Scenes::Load("Boot");
}

void PlayByHand(const Arguments& arguments)
{
    Engine engine({.title = "Lectova", .icon = Icon, .dataFolder = arguments.data});
    Begin();
    while (engine.Turn()) { }
    AwaitAnswers(LongestGoodbye);
}

bool PlayScript(const Arguments& arguments)
{
    // Without a place of its own the run starts fresh, and leaves the player's data alone.
    const bool isFresh = arguments.data.empty();
    const std::filesystem::path data = isFresh ? TemporaryFolder() : arguments.data;
    AddNetworkCommand();
    AddSavedCommand();
    AddTeachCommand();
    AddClassCommand();
    ScriptPlayer player(arguments.script); // first: one with mistakes starts nothing
    {
        Engine engine({.title = "Lectova", .mode = Engine::Mode::Simulated, .dataFolder = data});
        Begin();
        while (player.Step() && engine.Turn()) { }
        Focus::Quit(); // nobody stops playing without leaving
        while (engine.Turn()) { }
        AwaitAnswers(LongestGoodbye);
    }
    if (isFresh)
        std::filesystem::remove_all(data);
    const std::string failure = player.Failure();
    if (!failure.empty())
        Log::Error(failure);
    return failure.empty();
}

// A scene tells the player why; by script, the log must do.
int Refuse(const Arguments& arguments, const std::exception& reason, const char* scene)
{
    Log::Error(reason.what());
    if (arguments.script.empty() && Window::HasDisplay()) {
        const std::filesystem::path data = TemporaryFolder();
        {
            Engine engine({.title = "Lectova", .icon = Icon, .dataFolder = data});
            TextManager texts(Device::Get().language);
            Riredara::Localisation.Initialise(texts);
            Scenes::Load(scene);
            while (engine.Turn()) { }
        }
        std::filesystem::remove_all(data);
    }
    return 1;
}

} // namespace

int main(int count, char** words)
{
    const Arguments arguments = Read(count, words);
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ); // whatever ends the program, the log holds its last line
    try {
        ListAllComponents();
        if (!arguments.script.empty())
            return PlayScript(arguments) ? 0 : 1;
        PlayByHand(arguments);
        return 0;
    } catch (const Files::InUse& error) {
        return Refuse(arguments, error, "AlreadyOpen");
    } catch (const StoredSettings::OutOfReach& error) {
        return Refuse(arguments, error, "DataOutOfReach");
    } catch (const std::exception& error) {
        Log::Error(error.what());
        return 1;
    }
}
