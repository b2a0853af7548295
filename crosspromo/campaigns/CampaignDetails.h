#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include <string>
#include <vector>

BOOST_DEFINE_ENUM_CLASS(AssetType, HTML5, JPG, MP4, PNG)

// One of the things that an ad shows, in their order: a picture, a film, a page, or the end card with a way to the
// store. Members are named like those of the file.
struct CampaignCreatives {
    std::string creative_id;
    std::string creative_name;
    std::string file_url; // where the file came from; it has the last part's name here
    std::string asset_type; // "mp4", "html5" or "html", "jpg", "png"
    std::string stage_type; // "endcard", or anything else
    std::string endcard_text;
    float size_mb = 0;

    std::string GetFileName() const;
    AssetType GetAssetType() const; // a page, and an error in the log, if the file says something unheard of
    bool IsEndCard() const;

    BOOST_DESCRIBE_CLASS(CampaignCreatives, (),
                         (creative_id, creative_name, file_url, asset_type, stage_type, endcard_text, size_mb), (), ())
};

struct CampaignAd {
    std::string object_id;
    std::string adset_name;
    std::vector<std::string> ad_types; // "interstitial", "reward"
    std::string orientation;
    std::string object_type;
    std::vector<CampaignCreatives> creatives;

    BOOST_DESCRIBE_CLASS(CampaignAd, (), (object_id, adset_name, ad_types, orientation, object_type, creatives), (), ())
};

// A campaign for one of the publisher's other games, as its file tells it.
struct CampaignDetails {
    std::string object_id; // the name of its folder, too
    std::string name;
    std::string target_game_id;
    std::string channel;
    std::string source_bundle_id; // this game
    std::string pid; // of this game as a partner of the attribution service
    std::string target_bundle_id; // the other game, for that service
    std::string target_store_id; // and in the store
    std::string object_type;
    std::vector<CampaignAd> ads;

    BOOST_DESCRIBE_CLASS(CampaignDetails, (),
                         (object_id, name, target_game_id, channel, source_bundle_id, pid, target_bundle_id,
                          target_store_id, object_type, ads),
                         (), ())
};

struct CampaignIdItem {
    std::string id;
    BOOST_DESCRIBE_CLASS(CampaignIdItem, (), (id), (), ())
};
