/*
 * Fetches campaigns into a temporary folder from an HTTP server that runs on a thread of the test
 * itself, and compares what then lies on disk. The fixture fills the server's table of pages with
 * a list, two campaign descriptions and their creatives; Fetch runs the real code against it, and
 * Content turns the folder into a map, so whole states can be compared. The tests change pages
 * between two calls of Fetch, since the table has no lock.
 */
#include "crosspromo/fetch/PreBuildCampaignManager.h"
#include "engine/storage/Files.h"
#include "tests/Complaints.h"
#include "tests/LittleRoom.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

#include <arpa/inet.h>
#include <fstream>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

using testing::HasSubstr;

namespace {

// Serves pages on this machine, until it is told to break off at one of the requests.
class CampaignServer {
public:
    // The port is left at zero, so the system picks a free one, and getsockname reads it back for
    // the address in home. Listening starts before the thread does, so accept has a socket to wait
    // on.
    CampaignServer()
    {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        listen(m_socket, 8);
        home = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        m_thread = std::thread([this] { Serve(); });
    }
    ~CampaignServer()
    {
        shutdown(m_socket, SHUT_RDWR); // ends the wait for the next guest
        m_thread.join();
        close(m_socket);
    }
    CampaignServer(const CampaignServer&) = delete;
    CampaignServer& operator=(const CampaignServer&) = delete;

    std::string home;
    std::map<std::string, std::string> pages; // by path
    std::atomic<int> breaksAt = -1; // a request, counted from 0
    std::atomic<int> requests = 0;
    std::string heard;

private:
    void Serve()
    {
        for (int guest = 0; (guest = accept(m_socket, nullptr, nullptr)) >= 0; close(guest)) {
            std::string request;
            char block[4096];
            // Reads up to the blank line that ends the headers; a guest who hangs up earlier ends
            // the loop too.
            while (request.find("\r\n\r\n") == request.npos)
                if (const ssize_t count = read(guest, block, sizeof block); count > 0)
                    request.append(block, static_cast<std::size_t>(count));
                else
                    break;
            heard += request;
            // For "GET /one.png HTTP/1.1" the path begins at 4 and the next space is at 12, which
            // leaves the 8 characters "/one.png".
            const std::size_t path = request.find(' ') + 1;
            const auto page = pages.find(request.substr(path, request.find(' ', path) - path));
            const std::string body = page == pages.end() ? "" : page->second;
            std::string answer = (page == pages.end() ? "HTTP/1.1 404 Not Found" : "HTTP/1.1 200 OK")
                + std::string("\r\nConnection: close\r\nContent-Length: ") + std::to_string(body.size()) + "\r\n\r\n"
                + body;
            // The length in the header still promises the whole body. Of the 9 bytes of "a
            // picture" 5 are cut; with an empty body the one byte cut belongs to the blank line,
            // so that even a 404 arrives incomplete. The count runs on, so asking again gets a
            // whole answer.
            if (requests++ == breaksAt)
                answer.resize(answer.size() - body.size() / 2 - 1);
            static_cast<void>(!write(guest, answer.data(), answer.size()));
        }
    }

    const int m_socket = socket(AF_INET, SOCK_STREAM, 0);
    std::thread m_thread;
};

class CampaignFetch : public testing::Test {
public:
    CampaignFetch()
    {
        server.pages["/api/v1/client/game/android/active-campaigns"] = R"([{"id":"one"},{"id":"two"}])";
        AddCampaign("one", {"one.png", "shared.mp4"});
        AddCampaign("two", {"shared.mp4"});
        server.pages["/one.png"] = "a picture";
        server.pages["/shared.mp4"] = std::string(100000, 'f');
    }
    // The same id again replaces the earlier page. File names enter the JSON as they are, escapes
    // included. The quote and brace in the ad's id would mislead anything that indents the JSON
    // without heeding strings.
    void AddCampaign(const std::string& id, const std::vector<std::string>& files)
    {
        std::string creatives;
        for (const std::string& file : files)
            creatives += std::string(creatives.empty() ? "" : ",") + R"({ "file_url": ")" + server.home + "/" + file
                + R"(", "asset_type": "mp4" })";
        server.pages["/live/campaigns/android/game/" + id + ".json"] = R"({ "object_id": ")" + id
            + R"(", "ads": [ { "object_id": "ad \"}", "creatives": [ )" + creatives + "] } ] }";
    }
    void Fetch()
    {
        const CampaignServiceSettings settings{.adminAddress = server.home,
                                               .adminTokens = {{"live", "secret"}},
                                               .campaignAddress = server.home,
                                               .campaignUserAgent = "Campaigns/1",
                                               .creativeUserAgent = "Creatives/1"};
        PreBuildCampaignManager::ProcessCampaigns({settings, "live", "game", "android"}, folder / "CrossPromotion");
    }
    // All that is there, by its path.
    std::map<std::string, std::string> Content() const
    {
        std::map<std::string, std::string> content;
        // Directories are passed over, so an empty one left behind doesn't show in a comparison.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / ""))
            if (entry.is_regular_file())
                content[entry.path().lexically_relative(folder / "")] = Files::Read(entry.path()).value();
        return content;
    }

    Complaints complaints;
    TempFolder folder;
    CampaignServer server;
};

} // namespace

TEST_F(CampaignFetch, BringsWhatThereIsAndKeepsTheOldWhereThatIsNothing)
{
    Fetch();
    const auto whole = Content();
    EXPECT_EQ(whole.size(), 6u);
    EXPECT_EQ(whole.at("CrossPromotion/active_campaigns.json"), "[\n  {\"id\":\"one\"},\n  {\"id\":\"two\"}\n]\n");
    EXPECT_EQ(whole.at("CrossPromotion/Assets/shared.mp4").size(), 100000u);
    EXPECT_THAT(whole.at("CrossPromotion/one/details.json"), HasSubstr("\n      \"object_id\":\"ad \\\"}\",\n"));
    EXPECT_THAT(server.heard, HasSubstr("Authorization: Bearer secret"));
    const int requests = server.requests;
    EXPECT_EQ(requests, 5); // the film that two of them show comes once

    std::ofstream(folder / "CrossPromotion/Assets/old.png") << "from another time";
    const auto before = Content();
    server.requests = server.breaksAt = 0; // the list of them
    EXPECT_THROW(Fetch(), std::runtime_error);
    EXPECT_EQ(Content(), before);
    server.pages.erase("/shared.mp4"); // which both need
    EXPECT_THROW(Fetch(), std::runtime_error);
    EXPECT_EQ(Content(), before);

    server.pages["/shared.mp4"] = std::string(100000, 'f');
    // Starts at 1, since losing the list fails the whole fetch. The 4 rounds cut the two
    // descriptions and the two creatives in turn.
    for (int request = 1; request < requests; ++request) {
        server.requests = 0;
        server.breaksAt = request;
        Fetch();
        EXPECT_GE(Content().size(), whole.size() - 2) << request; // one campaign lacks something, the other is there
        EXPECT_FALSE(Content().contains("CrossPromotion/Assets/old.png"));
    }
    server.breaksAt = -1;
    Fetch();
    EXPECT_EQ(Content(), whole);
}

TEST_F(CampaignFetch, TakesNothingThatSomebodyElseHasAnswered)
{
    // Well-formed JSON, but no campaign; the other one still comes, so Fetch doesn't throw.
    server.pages["/live/campaigns/android/game/two.json"] = R"({ "rate": 1 })";
    Fetch();
    EXPECT_FALSE(Content().contains("CrossPromotion/two/details.json"));
    AddCampaign("two", {"new.mp4"});
    // Status 200 with a web page in place of the film. The fixture's "a picture" is no real image
    // either and is taken, so it is the HTML that is turned away.
    server.pages["/new.mp4"] = "<html>Welcome to our hotel</html>";
    Fetch();
    EXPECT_FALSE(Content().contains("CrossPromotion/Assets/new.mp4"));
}

TEST_F(CampaignFetch, LeavesAllAsItWasOnAFullDisk)
{
    // The film is now needed by campaign two alone; with its 100000 bytes it is twice the room
    // given below.
    AddCampaign("one", {"one.png"});
    Fetch();
    const auto before = Content();
    server.pages["/one.png"] = "a newer picture"; // for which there is room, but none for the film
    {
        const LittleRoom little(50000);
        EXPECT_THROW(Fetch(), std::runtime_error);
    }
    EXPECT_EQ(Content(), before);
}

TEST_F(CampaignFetch, WritesNothingElsewhere)
{
    for (const char* const file : {"a/..", "", ".hidden", "a\\u0000b"}) {
        AddCampaign("one", {file});
        server.pages[std::string("/") + file] = "anything";
        // Campaign one stands alone in the list, so refusing it leaves nothing to bring and Fetch
        // throws.
        server.pages["/api/v1/client/game/android/active-campaigns"] = R"([{"id":"one"}])";
        EXPECT_THROW(Fetch(), std::runtime_error) << file;
    }
    // As a folder name under CrossPromotion this would climb out of the temporary folder
    // altogether.
    server.pages["/api/v1/client/game/android/active-campaigns"] = R"([{"id":"../../one"}])";
    EXPECT_THROW(Fetch(), std::runtime_error);
    EXPECT_FALSE(std::filesystem::exists(folder / "CrossPromotion"));
}

TEST_F(CampaignFetch, SkipsWhatHasNoAddressAndTakesNothingThatTravelsOpenly)
{
    const auto bring = [this](const std::string& address) {
        server.pages["/live/campaigns/android/game/one.json"] =
            R"({ "object_id": "one", "ads": [ { "creatives": [ { "creative_id": "first", "file_url": ")" + address
            + R"(" },
                { "creative_id": "second", "file_url": ")"
            + server.home + "/one.png\" } ] } ] }";
        Fetch();
    };
    bring("");
    EXPECT_TRUE(Content().contains("CrossPromotion/Assets/one.png"));
    EXPECT_THAT(complaints, testing::Contains(HasSubstr("creative \"first\" of campaign one")));
    for (const char* const address :
         {"http://a.example/a.png", "http://127.0.0.1:80@a.example/a.png", "ftp://a/a.png"}) {
        complaints.clear();
        bring(address);
        EXPECT_THAT(
            complaints,
            testing::Contains(testing::AllOf(HasSubstr("creative \"first\" of campaign one"), HasSubstr("https"))))
            << address;
    }
}
