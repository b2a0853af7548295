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
#include "toolkit/widgets/QuitButton.h"

#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <optional>
#include <string>
#include <system_error>
#include <unistd.h>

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

// For a run that leaves nothing. It lies in memory where that can be: the disk may be full.
struct TemporaryFolder {
    TemporaryFolder()
    {
        if (!mkdtemp(path.data())) // nobody else can make it first, or look inside
            throw std::system_error(errno, std::system_category(), path);
    }
    ~TemporaryFolder()
    {
        std::error_code failed;
        std::filesystem::remove_all(path, failed);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::string path =
        (access("/dev/shm", W_OK) == 0 ? "/dev/shm" : std::filesystem::temp_directory_path()) / "lectova-XXXXXX";
};

void Begin()
{
    ActionsDispatcher::Initialize();
    TovaloInitialiser::RegisterBackEnds();
    Scenes::Load("Boot");
}

void PlayByHand(const Arguments& arguments)
{
    if (!Window::HasDisplay() && !std::getenv("SDL_VIDEODRIVER"))
        throw std::runtime_error("there is no display to play on. A script goes without one, and leaves pictures: "
                                 "./play --script tests/play/first-look.txt");
    Engine engine({.title = "Lectova", .icon = Icon, .dataFolder = arguments.data});
    Begin();
    while (engine.Turn()) { }
    AwaitAnswers(LongestGoodbye);
}

// By whoever waited long enough; what the run has made is cleared away first.
volatile std::sig_atomic_t s_isStopped = 0;

bool PlayScript(const Arguments& arguments)
{
    for (const int order : {SIGINT, SIGTERM})
        std::signal(order, [](int) { s_isStopped = 1; });
    AddNetworkCommand();
    AddSavedCommand();
    AddTeachCommand();
    AddClassCommand();
    ScriptPlayer player(arguments.script); // first: one with mistakes starts nothing
    // Without a place of its own the run starts fresh, and leaves the player's data alone.
    std::optional<TemporaryFolder> fresh;
    if (arguments.data.empty())
        fresh.emplace();
    {
        Engine engine({.title = "Lectova",
                       .mode = Engine::Mode::Simulated,
                       .dataFolder = fresh ? std::filesystem::path(fresh->path) : arguments.data});
        Begin();
        while (!s_isStopped && player.Step() && engine.Turn()) { }
        Focus::Quit(); // nobody stops playing without leaving
        while (engine.Turn()) { }
        AwaitAnswers(LongestGoodbye);
    }
    const std::string failure = s_isStopped ? "stopped from outside" : player.Failure();
    if (failure.empty())
        std::puts(player.Summary().c_str());
    else
        Log::Error(failure);
    return failure.empty();
}

// The game can't begin as it should: a scene tells the player why.
void Tell(const std::exception& reason, const char* scene)
{
    Log::Error(reason.what());
    if (!Window::HasDisplay())
        return;
    const TemporaryFolder data;
    Engine engine({.title = "Lectova", .icon = Icon, .dataFolder = data.path});
    TextManager texts(Device::Get().language);
    Riredara::Localisation.Initialise(texts);
    Scenes::Load(scene);
    while (engine.Turn()) { }
    Riredara::Clear();
}

bool PlayOrTell(const Arguments& arguments)
{
    try {
        PlayByHand(arguments);
        return true;
    } catch (const Files::InUse& error) {
        Tell(error, "AlreadyOpen");
    } catch (const StoredSettings::OutOfReach& error) {
        Tell(error, "DataOutOfReach");
    } catch (const Files::NothingIsKept& error) {
        const std::filesystem::path kept = Files::DataFolder();
        Tell(error, "NothingIsKept");
        if (QuitButton::WasPressed()) { // the player wants to go on with what there is
            const TemporaryFolder data;
            std::error_code failed; // for what can't be read, or isn't there
            for (const auto& file : std::filesystem::directory_iterator(kept, failed))
                std::filesystem::copy_file(file, std::filesystem::path(data.path) / file.path().filename(), failed);
            PlayByHand({.data = data.path});
            return true;
        }
    }
    return false;
}

} // namespace

int main(int count, char** words)
{
    const Arguments arguments = Read(count, words);
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ); // whatever ends the program, the log holds its last line
    try {
        ListAllComponents();
        return (arguments.script.empty() ? PlayOrTell(arguments) : PlayScript(arguments)) ? 0 : 1;
    } catch (const std::exception& error) {
        Log::Error(error.what());
        return 1;
    }
}
