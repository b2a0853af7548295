#include "boot/CoreRequestsHandler.h"
#include "engine/Engine.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "platform/Http.h"
#include "platform/Network.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

#include <optional>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Runs of the program, one after the other, against a server that writes down what it hears.
class CoreRequests : public testing::Test {
protected:
    void SetUp() override
    {
        Time::Reset(true);
        Files::UseFolder(m_data / "");
        Http::SetStandIn([this](const HttpRequest& request) -> std::optional<HttpResponse> {
            std::string line = request.method + " " + request.address + " " + request.body;
            for (const auto& [name, value] : request.headers)
                line += " " + name + "=" + value;
            heard.push_back(line);
            // No response at all keeps a request on its way, without either callback. That is a
            // different case from the 503 below, which is an answer and ends in the error
            // callback.
            if (isServerSilent)
                return {};
            return isServerUp ? HttpResponse{.code = 200, .body = reply}
                              : HttpResponse{.error = "HTTP error 503", .code = 503, .body = "closed"};
        });
        Start();
    }
    ~CoreRequests() override
    {
        handler = nullptr;
        Http::SetStandIn(nullptr);
        Network::SetSimulated(true);
    }

    // Doesn't tell the old handler that the program pauses. Called alone it therefore acts like a
    // killed program: the next run finds only what was already in the file.
    void Start()
    {
        handler = nullptr;
        world.reset();
        world.emplace();
        handler = new CoreRequestsHandler;
        handler->Initialise();
    }

    // Leaves the program, and comes back in a new run.
    void Restart()
    {
        handler->DoOnApplicationPause(true);
        Pass(0.1);
        // Cleared between the two runs, so that `heard` then holds only what the new run sends by
        // itself out of the file.
        heard.clear();
        Start();
        Pass(1);
    }

    // Success adds the body of the answer to `told`, failure adds the code as text, so one list
    // shows which callback ran and in what order.
    CoreRequest Tell(const std::string& what)
    {
        return {
            .method = RequestMethod::POST,
            .endpoint = "tell",
            .uri = "https://a/",
            .postData = what,
            .requestHeaders = {{RequestHeader::CONTENT_TYPE, "text"}, {RequestHeader::CUSTOM_HEADER, "yes", "Mine"}},
            .successCallback = [this](const std::string& answer) { told.push_back(answer); },
            .errorCallback = [this](std::int64_t code, const std::string&) { told.push_back(std::to_string(code)); }};
    }

private:
    TempFolder m_data;

protected:
    Complaints complaints;
    std::optional<World> world;
    Keep<CoreRequestsHandler> handler;
    bool isServerUp = true, isServerSilent = false;
    std::string reply = "fine";
    std::vector<std::string> heard, told;
};

} // namespace

TEST_F(CoreRequests, LeaveOnceThereIsANetwork)
{
    Network::SetSimulated(false);
    handler->AddNewCoreRequest(Tell("a"));
    handler->AddNewCoreRequest({.method = RequestMethod::DELETE, .uri = "https://a/"});
    Pass(3);
    EXPECT_THAT(heard, IsEmpty());
    Network::SetSimulated(true);
    Pass(0.6);
    EXPECT_THAT(heard, ElementsAre("POST https://a/tell a Content-Type=text Mine=yes"));
    EXPECT_THAT(told, ElementsAre("fine"));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("unsupported request method, dropping request")));
}

TEST_F(CoreRequests, AddressesAreEscapedAsTheServersExpect)
{
    // A space becomes +, a value that is missing becomes the word null, keys are escaped like
    // values, and é gives its two UTF-8 bytes in small hex digits, while ~ stays as it is.
    const CoreRequest request{
        .endpoint = "ask", .uri = "https://a/", .authPayload = {{{"a", "x y"}, {"b", {}}, {"c&", "é\"~"}}}};
    EXPECT_EQ(request.Address(), "https://a/ask?a=x+y&b=null&c%26=%c3%a9%22~");
}

TEST_F(CoreRequests, ThatFailAreTriedOnceByEachLaterRun)
{
    isServerUp = false;
    for (const char* what : {"a", "b", "c"})
        handler->AddNewCoreRequest(Tell(what));
    CoreRequest once = Tell("once");
    once.shouldCacheRequests = false;
    handler->AddNewCoreRequest(once);
    // This one has no callbacks, which is why five requests are heard but only four codes are
    // told.
    handler->AddNewCoreRequest({.endpoint = "ask", .uri = "https://a/", .authPayload = {{{"k", "v"}, {"n", {}}}}});
    Pass(3);
    EXPECT_THAT(told, ElementsAre("503", "503", "503", "503"));
    EXPECT_EQ(heard.size(), 5u);

    const std::string headers = " Content-Type=text Mine=yes";
    // A later run sends the newest first: the question, then c, b, a. "once" is absent because it
    // was not to be cached.
    const auto isEverything = ElementsAre("GET https://a/ask?k=v&n=null ", "POST https://a/tell c" + headers,
                                          "POST https://a/tell b" + headers, "POST https://a/tell a" + headers);
    Restart();
    // The server is still down here, so each of the four is tried once and goes back to the file
    // for the run after.
    EXPECT_THAT(heard, isEverything);
    isServerUp = true;
    Restart();
    EXPECT_THAT(heard, testing::SizeIs(4));
    Start(); // after the program was killed
    heard.clear();
    Pass(1);
    EXPECT_THAT(heard, IsEmpty());
    // Still the four codes of the first run: callbacks are not kept in the file, so the later
    // answers reach nobody.
    EXPECT_EQ(told.size(), 4u);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(CoreRequests, ThatALogInPageAnswersHaveNotArrived)
{
    // Each page comes with code 200 and yet counts as a failure. The beginnings differ on purpose:
    // white space, a byte order mark with a comment and capitals, a bare script, a bare meta tag.
    for (const char* const page :
         {"\n<!DOCTYPE html><title>Welcome to our hotel</title>", "\xEF\xBB\xBF<!-- 7 --><HTML>",
          "<script>top.location.href='http://hotel.example/'</script>",
          "<meta http-equiv='refresh' content='0; url=http://hotel.example/'>"}) {
        reply = page;
        told.clear();
        handler->AddNewCoreRequest(Tell("a"));
        Pass(1);
        EXPECT_THAT(told, ElementsAre("200")) << page;
        // With a proper answer the restart delivers the request, so the next page starts with
        // nothing left over in the file.
        reply = "fine";
        Restart();
        EXPECT_THAT(heard, ElementsAre(HasSubstr("tell a"))) << page;
    }
}

TEST_F(CoreRequests, OnlyWhatIsKeptTakesThePlaceOfOthers)
{
    isServerUp = false;
    handler->AddNewCoreRequest(Tell("a"));
    Pass(1);
    CoreRequest once = Tell("once");
    once.shouldCacheRequests = false;
    // A thousand failures that are not kept must not push the one that is kept out of the cache.
    for (int i = 0; i < 1000; ++i)
        handler->AddNewCoreRequest(once);
    Pass(1);
    Restart();
    EXPECT_THAT(heard, ElementsAre(HasSubstr("tell a")));
}

TEST_F(CoreRequests, OfTooMuchTheOldestIsDropped)
{
    isServerUp = false;
    const std::string page(1 << 20, '-');
    for (int i = 1; i <= 70; ++i)
        handler->AddNewCoreRequest(Tell(std::to_string(i) + page));
    Pass(1);
    Restart();
    // Each body is a little over 1 MiB. Of 70 the newest 15 are left, 70 down to 56, and 1 to 55
    // are gone.
    ASSERT_THAT(heard, testing::SizeIs(15));
    EXPECT_TRUE(heard.front().starts_with("POST https://a/tell 70-"));
    EXPECT_TRUE(heard.back().starts_with("POST https://a/tell 56-"));
}

TEST_F(CoreRequests, ThatPileUpAreSeldomWrittenDown)
{
    isServerUp = false;
    for (int i = 0; i < 1000; ++i)
        handler->AddNewCoreRequest(Tell("a"));
    Pass(1);
    int written = 0;
    // Needs a name, since the same callback has to be taken off again before `written` goes out of
    // scope.
    const Callback<> count([&] { ++written; });
    CoreRequestsHandler::OnCached += count;
    for (int i = 0; i < 30; ++i) {
        handler->AddNewCoreRequest(Tell("b"));
        Pass(10);
    }
    CoreRequestsHandler::OnCached -= count;
    // 30 requests, 10 seconds apart, make 300 seconds, in which the whole pile is written three
    // times and not once for each request.
    EXPECT_EQ(written, 3);
}

TEST_F(CoreRequests, StayInTheFileUntilTheyAreAnswered)
{
    isServerSilent = true;
    const CoreRequest question{.endpoint = "ask", .uri = "https://a/"};
    for (const char* what : {"a", "b", "c"}) {
        handler->AddNewCoreRequest(Tell(what));
        handler->AddNewCoreRequest(question); // as at each start
        Pass(1); // by now they are on their way
        Restart();
    }
    const std::string headers = " Content-Type=text Mine=yes";
    // The question was queued in all three rounds but is sent once, while a, b and c were each
    // interrupted on their way and are all sent again.
    EXPECT_THAT(heard,
                testing::UnorderedElementsAre("GET https://a/ask ", "POST https://a/tell a" + headers,
                                              "POST https://a/tell b" + headers, "POST https://a/tell c" + headers));

    isServerSilent = false;
    Restart();
    Start(); // after the program was killed
    heard.clear();
    handler->AddNewCoreRequest(question);
    Pass(1);
    // The run before got its answers and was then killed without a pause, so answered requests
    // must leave the file without waiting for one.
    EXPECT_THAT(heard, ElementsAre("GET https://a/ask "));
}

TEST_F(CoreRequests, AQuestionThatWaitsIsNotQueuedAgain)
{
    Network::SetSimulated(false);
    for (int run = 0; run < 4; ++run) {
        Restart();
        handler->AddNewCoreRequest({.endpoint = "ask", .uri = "https://a/"});
    }
    Network::SetSimulated(true);
    Pass(1);
    EXPECT_THAT(heard, ElementsAre("GET https://a/ask "));
}

TEST_F(CoreRequests, AFileThatCantBeReadIsPutAside)
{
    const auto file = Files::DataFolder() / "core_requests_cache.dat.gz";
    std::filesystem::create_symlink(file, file); // nobody can read that, whatever his rights
    Start();
    handler->DoOnApplicationPause(true);
    // The unreadable file is renamed, not deleted, and the pause then writes an ordinary file
    // under the old name.
    EXPECT_TRUE(std::filesystem::is_symlink(file.string() + ".unreadable-1"));
    EXPECT_TRUE(std::filesystem::is_regular_file(file));
}

TEST_F(CoreRequests, ADamagedFileIsGivenUp)
{
    handler->DoOnApplicationPause(true);
    const auto file = Files::DataFolder() / "core_requests_cache.dat.gz";
    const std::string whole = Files::Read(file).value();
    // The file begins with four bytes that form a little-endian number, 0 + 1 × 256, ahead of the
    // compressed part.
    EXPECT_EQ(whole.substr(0, 4), std::string("\0\1\0\0", 4)); // 256
    std::string turned = whole;
    // Gzip ends with the uncompressed length in four little-endian bytes. This flips the lowest
    // bit of the second, so the length is off by 256 while the data before it is whole.
    turned[whole.size() - 3] ^= 1;
    // In turn: shorter than the leading number, cut off in the middle, a wrong ending, and a
    // leading number of 0x7FFFFFFF. Unlike a file that can't be read, these are deleted.
    for (const std::string& damaged :
         {std::string("\0\1", 2), whole.substr(0, 20), turned, "\xFF\xFF\xFF\x7F" + whole.substr(4)}) {
        Files::Replace(file, damaged);
        complaints.clear();
        Start();
        EXPECT_THAT(complaints, testing::Not(IsEmpty()));
        EXPECT_FALSE(std::filesystem::exists(file));
    }
}
