#include "platform/Datagrams.h"
#include "tests/platform/WaitForAnswer.h"

#include <boost/asio.hpp>
#include <gtest/gtest.h>

#include <thread>

using boost::asio::ip::udp;
using Trouble = DatagramAnswer::Trouble;

namespace {

DatagramAnswer Ask(const DatagramQuestion& question)
{
    return WaitForAnswer<DatagramAnswer>([&question](auto answer) { Datagrams::Ask(question, answer); });
}

} // namespace

TEST(Datagrams, OnlyAWholeAnswerOfTheHostCounts)
{
    boost::asio::io_context context;
    const udp::endpoint here(boost::asio::ip::address_v4::loopback(), 0);
    udp::socket host(context, here), stranger(context, here);
    std::thread server([&] {
        char question[16] = "";
        udp::endpoint guest;
        EXPECT_EQ(host.receive_from(boost::asio::buffer(question), guest), 3u);
        stranger.send_to(boost::asio::buffer("lies"), guest);
        host.send_to(boost::asio::buffer("no", 2), guest);
        host.send_to(boost::asio::buffer("fine", 4), guest);
        host.receive_from(boost::asio::buffer(question), guest); // and says nothing
    });
    DatagramQuestion question{"127.0.0.1", host.local_endpoint().port(), "how", 4, 60};
    const DatagramAnswer answer = Ask(question);
    EXPECT_EQ(answer.trouble, Trouble::None);
    EXPECT_EQ(answer.bytes, "fine");

    question.timeout = 0.05;
    EXPECT_EQ(Ask(question).trouble, Trouble::Silence);
    server.join();
    question.host = "no host.";
    EXPECT_EQ(Ask(question).trouble, Trouble::UnknownHost);
}
