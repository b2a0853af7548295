#include "platform/Datagrams.h"

#include "engine/Engine.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Time.h"
#include "platform/AnswerLater.h"
#include "platform/Network.h"
#include "platform/StandInHosts.h"

#include <boost/asio.hpp>
#include <boost/asio/experimental/awaitable_operators.hpp>

#include <chrono>
#include <utility>
#include <variant>

namespace {

namespace asio = boost::asio;
using asio::ip::udp;
using Trouble = DatagramAnswer::Trouble;

Datagrams::StandIn s_standIn;

void Step();

asio::io_context& Context()
{
    static asio::io_context* const context = [] {
        Engine::OnTurn += &Step;
        return new asio::io_context; // never freed: the system may still look for a host while the program ends
    }();
    return *context;
}

void Step()
{
    // A context that has run out of work counts as stopped, and poll would do nothing more without
    // this.
    Context().restart();
    Context().poll();
}

asio::awaitable<std::string> Hear(udp::socket& socket, std::size_t shortest)
{
    std::string bytes;
    do {
        // The last round cut the string to what it received, so it has to grow again. No UDP
        // payload over IPv4 is longer than 65507 bytes, so none is truncated.
        bytes.resize(65536);
        bytes.resize(co_await socket.async_receive(asio::buffer(bytes), asio::use_awaitable));
    } while (bytes.size() < shortest);
    co_return bytes;
}

asio::awaitable<DatagramAnswer> Exchange(DatagramQuestion question)
{
    using namespace asio::experimental::awaitable_operators;
    // The trouble is set before each stage is tried, so an exception leaves the right one behind:
    // a failed lookup stays UnknownHost, a failed connect or send NotSent.
    DatagramAnswer answer{.trouble = Trouble::UnknownHost};
    try {
        udp::resolver resolver(Context());
        const auto hosts = co_await resolver.async_resolve(udp::v4(), question.host, std::to_string(question.port),
                                                           asio::use_awaitable);
        answer.trouble = Trouble::NotSent;
        udp::socket socket(Context(), udp::v4());
        // For UDP this sends nothing; it makes the system drop datagrams from other addresses and
        // ports.
        socket.connect(*hosts.begin());
        socket.send(asio::buffer(question.bytes));

        answer.trouble = Trouble::Silence;
        asio::steady_timer end(Context(), std::chrono::milliseconds(static_cast<int>(question.timeout * 1000)));
        // The first to succeed cancels the other: index 0 is a long enough datagram, 1 the timer.
        // A receive that throws does not end the wait, which then lasts until the timer is done.
        const auto first = co_await (Hear(socket, question.shortestAnswer) || end.async_wait(asio::use_awaitable));
        if (first.index() == 0) {
            answer.trouble = Trouble::None;
            answer.bytes = std::get<0>(first);
        }
    } catch (const std::exception& error) {
        answer.error = error.what();
    }
    co_return answer;
}

} // namespace

void Datagrams::SetStandIn(StandIn standIn)
{
    s_standIn = std::move(standIn);
}

void Datagrams::Ask(DatagramQuestion question, Answer answer)
{
    if (Time::IsSimulated() || question.host.ends_with(".invalid")) {
        DatagramAnswer standIn{.trouble = Trouble::UnknownHost, .error = "There is no network"};
        if (Network::IsReachable())
            standIn = s_standIn ? s_standIn(question) : AnswerForHosts(question);
        AnswerLater([answer = std::move(answer), standIn = std::move(standIn)] { answer(standIn); });
        return;
    }
    asio::co_spawn(Context(), Exchange(std::move(question)),
                   [answer = std::move(answer)](std::exception_ptr, const DatagramAnswer& heard) {
                       Guard("the answer to a datagram", [&] { answer(heard); });
                   });
}
