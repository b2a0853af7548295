#pragma once

#include <boost/describe/class.hpp>

#include <string>

// How the game's configuration sets up ads. Switched off, no part of the ad system is made.
struct AdsConfig {
    bool m_enabled = false;
    std::string m_adMobAppIdAndroid;
    std::string m_adMobAppIdIos;
    bool m_addSkAdNetworkIdsToXcode = false;
    BOOST_DESCRIBE_CLASS(AdsConfig, (), (m_enabled, m_adMobAppIdAndroid, m_adMobAppIdIos, m_addSkAdNetworkIdsToXcode),
                         (), ())
};
