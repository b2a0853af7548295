#pragma once

#include "engine/core/Callback.h"

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

struct DatagramQuestion {
    std::string host;
    std::uint16_t port = 0;
    std::string bytes;
    std::size_t shortestAnswer = 0; // what is shorter does not count
    double timeout = 0; // seconds, from when the host was found
};

struct DatagramAnswer {
    enum class Trouble { None, UnknownHost, NotSent, Silence };

    Trouble trouble = Trouble::None;
    std::string error = {}; // what the system says about it
    std::string bytes = {};
};

// Questions to hosts of the internet that fit into one datagram, as do their answers (UDP over IPv4). Only the host
// that was asked is heard. Answers come like those of Http, and have the same stand-ins.
class Datagrams {
public:
    using Answer = Callback<const DatagramAnswer&>;

    static void Ask(DatagramQuestion question, Answer answer);

    using StandIn = std::function<DatagramAnswer(const DatagramQuestion&)>;
    static void SetStandIn(StandIn standIn); // for tests; back to the usual one with nullptr
};
