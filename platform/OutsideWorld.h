#pragma once

#include "engine/core/Callback.h"

#include <boost/json/fwd.hpp>

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

// How the outside services behave that a desktop has stand-ins for. To see the game in a worse world than usual, write
// what differs into "outside_world.json" in the player's data folder, member by member as named here:
//
//     { "hosts": { "answers": "refuse" }, "attribution": { "isSilent": true } }
//
// It holds from the next time that the game turns to the service. What the services hear stands in that folder, too.
struct OutsideWorld {
    struct Hosts {
        std::string answers = "take"; // "refuse" says that the host has too much to do, "never" says nothing at all
        double seconds = 0; // until the answer
    } hosts;
    struct BackEnd {
        std::string problem; // why the device can't run its services: "UnavailableMissing"
        double seconds = 0; // until the answers of these and of remote configuration
    } backEnd;
    struct Attribution {
        bool isSilent = false; // the service never says that it works
    } attribution;
    struct Notifications {
        bool areForbidden = false;
        std::string openedBy; // the id of the message by which the player comes back, if the device has shown it
    } notifications;
    struct Consent {
        bool isRequired = false; // the law wants the player to be asked before anybody tracks him
    } consent;
    struct Device {
        bool isOnMobileData = false;
    } device;
    struct Store {
        bool hasUpdate = false; // a newer version of the game
        bool takesReviews = false; // from inside of the game
    } store;
    struct SocialNetwork {
        bool isThere = false;
    } socialNetwork;
    struct GamesService {
        std::string player = "local-player"; // who has an account there
        std::string folder; // for what it keeps of its players: two installations with the same one share them
        std::vector<std::string> failing; // calls, by their names: "Authenticate"
        double seconds = 0; // until an answer
        bool isUneven = false; // every other answer takes twice as long

        std::filesystem::path PlayerFolder() const;
        bool Fails(const std::string& call) const;
        void Answer(Callback<> answer) const;
    } gamesService;
    struct Ads {
        // How the next full-screen ad ends: it is "watched" to its end or "left" before, by itself, or waits for a
        // "finger"; it "failed" to begin, or did so because the device is "offline"; or it goes and "never" says so,
        // until the player closes what is left of it. "any" is each time another of these.
        std::string film = "watched";
        // When the reward for a watched one comes: "before" it is told to be over, right "after" that, too "late", or
        // "never".
        std::string reward = "before";
        bool fills = true; // there are ads
        double seconds = 0; // that they need to load, more than usual
        std::optional<double> revenue; // US dollars that each earns, in place of what the networks bid
        float banner = 0; // units of the screen that one takes at the lower edge; 0 if there is none
    } ads;
    struct Media {
        std::string films = "play"; // or they "fail"
        std::string pages = "load"; // or they "fail", or go on loading for "ever"
    } media;
    struct Drawings {
        std::vector<std::string> lookLike; // in the eyes of a recogniser, the likeliest first; without any it is silent
    } drawings;

    static OutsideWorld Now();

    // Adds a line to such a file, and begins it anew when it has grown too long for anybody to read.
    static void WriteDown(const char* file, const boost::json::value& line);
};
