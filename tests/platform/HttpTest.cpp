#include "platform/Http.h"

#include "boot/Compression.h"
#include "engine/Engine.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "platform/AnswerLater.h"
#include "tests/platform/WaitForAnswer.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

// A server on this machine that takes one request and gives one answer.
class Server {
public:
    explicit Server(std::string answer)
        : m_socket(socket(AF_INET, SOCK_STREAM, 0))
    {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        listen(m_socket, 1);
        m_port = ntohs(address.sin_port);
        m_thread = std::thread([this, answer = std::move(answer)] {
            const int guest = accept(m_socket, nullptr, nullptr);
            char block[4096];
            while (!heard.ends_with("bye")) {
                const ssize_t count = read(guest, block, sizeof block);
                if (count <= 0)
                    break;
                heard.append(block, static_cast<std::size_t>(count));
            }
            static_cast<void>(!write(guest, answer.data(), answer.size()));
            close(guest);
        });
    }
    ~Server() { Close(); }

    std::string Address() const { return "http://127.0.0.1:" + std::to_string(m_port) + "/page"; }
    const std::string& Close()
    {
        if (m_thread.joinable()) {
            m_thread.join();
            close(m_socket);
        }
        return heard;
    }

private:
    int m_socket;
    int m_port = 0;
    std::string heard;
    std::thread m_thread;
};

HttpResponse Ask(HttpRequest request)
{
    return WaitForAnswer<HttpResponse>([&request](auto answer) { Http::Send(std::move(request), answer); });
}

} // namespace

TEST(Http, SendsWhatIsGivenAndNothingElse)
{
    Server server("HTTP/1.1 200 OK\r\nDate: Sunday\r\nContent-Length: 4\r\n\r\nfine");
    const HttpResponse answer = Ask({.address = server.Address(), .headers = {{"B", "2"}, {"A", "1"}}, .body = "bye"});
    EXPECT_EQ(answer.error, "");
    EXPECT_EQ(answer.code, 200);
    EXPECT_EQ(answer.body, "fine");
    EXPECT_EQ(answer.headers.at("date"), "Sunday");
    EXPECT_THAT(server.Close(),
                AllOf(StartsWith("GET /page HTTP/1.1\r\n"), HasSubstr("B: 2\r\nA: 1\r\n"),
                      Not(HasSubstr("Content-Type")), HasSubstr("\r\n\r\nbye")));
}

TEST(Http, TellsWhatWentWrong)
{
    Server server("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone");
    const HttpResponse refused = Ask({.method = "POST", .address = server.Address(), .body = "bye"});
    EXPECT_THAT(refused.error, HasSubstr("404"));
    EXPECT_EQ(refused.body, "gone");
    server.Close();
    const HttpResponse unheard = Ask({.address = server.Address()});
    EXPECT_NE(unheard.error, "");
    EXPECT_EQ(unheard.code, 0);
    EXPECT_NE(Ask({.address = "file:///etc/hostname"}).error, "");
}

TEST(Http, TellsNobodyElseWhatWasMeantForOne)
{
    Server server("HTTP/1.1 307 Temporary Redirect\r\nLocation: http://127.0.0.1:1/\r\nContent-Length: 0\r\n\r\n");
    EXPECT_EQ(Ask({.method = "POST", .address = server.Address(), .body = "bye"}).error, "HTTP error 307");
}

// A file of 80 kB, for one.
TEST(Http, TakesNoAnswerThatUnpacksToMoreThanItsPartOfTheMemory)
{
    const std::string packed = Compression::GZip(std::string(Http::LongestAnswer + 1, ' '));
    Server server("HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: " + std::to_string(packed.size())
                  + "\r\n\r\n" + packed);
    const HttpResponse answer = Ask({.method = "POST", .address = server.Address(), .body = "bye"});
    EXPECT_NE(answer.error, "");
    EXPECT_LE(answer.body.size(), Http::LongestAnswer);
}

TEST(Http, WaitsForNobodyWhoSaysNothing)
{
    Server server(""); // it waits for a "bye" that never comes
    const HttpResponse answer = Ask({.address = server.Address(), .patience = 1});
    EXPECT_EQ(answer.error, "timeout");
}

TEST(Http, WhatIsBeingToldStillArrivesWhenTheProgramEnds)
{
    Server server("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
    long code = 0;
    Http::Send({.method = "POST", .address = server.Address(), .body = "bye"},
               [&code](const HttpResponse& answer) { code = answer.code; });
    AwaitAnswers(60);
    EXPECT_EQ(code, 200);
}

TEST(Http, ShowsNobodyWhatLetsUsIn)
{
    for (const char* const header : {"password", "Authorization", "COOKIE"})
        EXPECT_EQ(HttpRequest::ShowHeader(header, "secret"), "***");
    EXPECT_EQ(HttpRequest::ShowHeader("Game-Id", "lectova"), "lectova");
    EXPECT_EQ(HttpRequest::ShowAddress("https://me:secret@host:743/page?key=secret"), "https://host:743/page");
    EXPECT_EQ(HttpRequest::ShowAddress("https://host/@home"), "https://host/@home");
    EXPECT_EQ(HttpRequest::ShowAddress(""), "");
}

TEST(StandInHosts, WriteDownWhatTheyTakeUnlessTheWorldIsBad)
{
    Time::Reset(true);
    const TempFolder data;
    Files::UseFolder(data / "");
    const auto tell = [](const char* world, const char* body) -> std::string {
        Files::Replace(Files::DataFolder() / "outside_world.json", world);
        std::string error = "no answer";
        Http::Send({.method = "POST",
                    .address = "https://me:secret@events.invalid/?secret",
                    .headers = {{"password", "secret"}, {"Game-Id", "lectova"}},
                    .body = body},
                   [&error](const HttpResponse& answer) { error = answer.error; });
        Engine::OnTurn.Raise();
        return error;
    };
    EXPECT_EQ(tell("{}", "first"), "");
    EXPECT_EQ(tell(R"({ "hosts": { "answers": "refuse" } })", "refused"), "HTTP error 503");
    EXPECT_EQ(tell(R"({ "hosts": { "answers": "never" } })", "unheard"), "no answer");
    const std::string taken = Files::Read(Files::DataFolder() / "uploads.jsonl").value();
    EXPECT_THAT(taken,
                HasSubstr(R"("address":"https://events.invalid/","headers":{"password":"***","Game-Id":"lectova"},)"
                          R"("body":"first"})"));
    EXPECT_THAT(taken, Not(HasSubstr("refused")));
    EXPECT_THAT(taken, Not(HasSubstr("secret")));
    Time::Reset(false);
}
