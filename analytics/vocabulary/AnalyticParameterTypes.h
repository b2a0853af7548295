/*
 * Ties each name that a schema can send to one C++ type, so that the key and the type of its value
 * are chosen together. A schema passes a member of Wire along with a value, as in
 * SetDictValue(Wire.GameDeviceScreenWidth, display.size.x). Wire holds names only, no values of
 * events, and it is constant, so all schemas can share it. Renaming a member touches the code
 * alone, while changing its string changes the data that is sent. The order of the members carries
 * no meaning, because each one brings its own name.
 */
#pragma once

#include <cstdint>
#include <string>

// What a schema can carry under one name on the wire.
template <class T> struct ParameterType {
    using Value = T;
    // Only this pointer is stored; T exists at compile time alone. The names below are string
    // literals, which live as long as the program, so nothing has to be copied or freed. A pointer
    // into a temporary string would dangle.
    const char* name;
};

// The names are the data of years: they stay as they are, misspelt ones too.
struct AnalyticParameterTypes {
    ParameterType<bool> AppActionAccepted{"app_action_accepted"};
    ParameterType<std::string> AppActionBody{"app_action_body"};
    ParameterType<std::string> AppActionContext{"app_action_context"};
    ParameterType<std::int64_t> AppActionDuration{"app_action_duration"};
    ParameterType<std::string> AppActionID{"app_action_id"};
    ParameterType<std::string> AppActionType{"app_action_type"};
    ParameterType<std::int32_t> AppActionValue{"app_action_value"};
    ParameterType<bool> AppActionVerified{"app_action_verified"};

    ParameterType<std::string> AppAdABGroup{"app_ad_ab_group"};
    // The currency is part of the wire name but not of the member's name, so an amount in another
    // currency has to be converted before it is set here.
    ParameterType<float> AppAdBid{"app_ad_bid_usd"};
    // A double, while AppAdBid is a float. The same amount sent under both names can differ in its
    // last digits, so compare the two with a tolerance.
    ParameterType<double> AppAdCompetitorBestBid{"app_ad_competitor_best_bid"};
    ParameterType<std::string> AppAdCompetitorBestMediatorName{"app_ad_competitor_best_mediator_name"};
    // The value is a finished JSON text, not a structure: whoever sets it has to do the quoting
    // and escaping first. The wire name has no counterpart to the All in the member's name.
    ParameterType<std::string> AppAdAllCompetitorsAuctionResultJson{"app_ad_competitors_auction_result_json"};
    ParameterType<std::string> AppAdContext{"app_ad_context"};
    ParameterType<std::string> AppAdCountry{"app_ad_country"};
    ParameterType<std::string> AppAdCurrency{"app_ad_currency"};
    ParameterType<std::string> AppAdData{"app_ad_data"};
    ParameterType<std::string> AppAdGroupID{"app_ad_group_id"};
    ParameterType<std::string> AppAdGroupName{"app_ad_group_name"};
    ParameterType<std::int32_t> AppAdGroupPriority{"app_ad_group_priority"};
    ParameterType<std::string> AppAdGroupType{"app_ad_group_type"};
    ParameterType<std::string> AppAdID{"app_ad_id"};
    ParameterType<std::string> AppAdImpressionID{"app_ad_impression_id"};
    ParameterType<std::int32_t> AppAdImpressionsCount{"app_ad_impressions_count"};
    // A float near 1,000 moves in steps of about 0.00006, so a revenue of 0.00002 added to it
    // would vanish. A double keeps such small amounts in a large sum.
    ParameterType<double> AppAdLifetimeRevenue{"app_ad_lifetime_revenue"};
    ParameterType<std::int64_t> AppAdLoadTime{"app_ad_load_time"};
    ParameterType<std::string> AppAdLocation{"app_ad_location"};
    ParameterType<std::string> AppAdNetworkName{"app_ad_network_name"};
    ParameterType<std::string> AppAdNetworkPlacementID{"app_ad_network_placement_id"};
    ParameterType<bool> AppAdNoFill{"app_ad_no_fill"};
    ParameterType<std::int32_t> AppAdPartitionIndex{"app_ad_partition_index"};
    ParameterType<double> AppAdPlayerScore{"app_ad_player_score"};
    ParameterType<std::string> AppAdPrecision{"app_ad_precision"};
    ParameterType<std::string> AppAdProvider{"app_ad_provider"};
    ParameterType<double> AppAdPublisherRevenue{"app_ad_publisher_revenue"};
    ParameterType<std::string> AppAdRejectionCauseMediator{"app_ad_rejection_cause_mediator"};
    ParameterType<std::string> AppAdRejectionCauseSystem{"app_ad_rejection_cause_system"};
    ParameterType<std::string> AppAdSegmentName{"app_ad_segment_name"};
    ParameterType<bool> AppAdSimulation{"app_ad_simulation"};
    ParameterType<std::int32_t> AppAdStackCount{"app_ad_stack_count"};
    ParameterType<std::int32_t> AppAdStageIndex{"app_ad_stage_index"};
    ParameterType<double> AppAdThresholdValue{"app_ad_threshold_value"};
    ParameterType<std::int64_t> AppAdTime{"app_ad_time"};
    ParameterType<std::string> AppAdType{"app_ad_type"};
    ParameterType<std::string> AppAdUniqueId{"app_ad_unique_id"};
    ParameterType<std::string> AppAdUnitFormat{"app_ad_unit_format"};
    ParameterType<std::string> AppAdUnitID{"app_ad_unit_id"};
    ParameterType<std::string> AppAdUnitName{"app_ad_unit_name"};
    ParameterType<std::int32_t> AppAdValue{"app_ad_value"};
    ParameterType<std::string> AppAdVersion{"app_ad_version"};

    // Easily mixed up with AppAdGroupID: this one is app_af_adgroup_id, the other app_ad_group_id.
    // Both are strings, so the compiler doesn't notice when one is used for the other.
    ParameterType<std::string> AppAFAdGroupId{"app_af_adgroup_id"};
    ParameterType<std::string> AppAFAdSet{"app_af_adset"};
    ParameterType<std::string> AppAFAdSetId{"app_af_adset_id"};
    ParameterType<std::string> AppAFCampaign{"app_af_campaign"};
    ParameterType<std::string> AppAFCampaignId{"app_af_campaign_id"};
    // Click and install time share one type, so they can be subtracted without a cast. Neither the
    // type nor the name fixes the unit, which has to be the same for both.
    ParameterType<std::int64_t> AppAFClickTime{"app_af_click_time"};
    ParameterType<std::int64_t> AppAFInstallTime{"app_af_install_time"};
    ParameterType<std::string> AppAFMediaSource{"app_af_media_source"};
    // The wire name runs siteid together, unlike app_af_adset_id and app_af_campaign_id, so it
    // can't be derived from the member's name by rule.
    ParameterType<std::string> AppAFSiteId{"app_af_siteid"};
    ParameterType<std::string> AppAFStatus{"app_af_status"};

    ParameterType<std::string> AppAttributionContext{"app_attribution_context"};
    // The double m is in the wire name too. With the spelling corrected, new values would arrive
    // under a second key and no longer line up with the old ones.
    ParameterType<float> AppAttributionCummulative{"app_attribution_cummulative"};
    ParameterType<std::string> AppAttributionType{"app_attribution_type"};
    ParameterType<std::int32_t> AppAttributionValue{"app_attribution_value"};

    ParameterType<float> AppCampaignBid{"app_campaign_bid"};
    ParameterType<std::string> AppCampaignID{"app_campaign_id"};
    ParameterType<std::int32_t> AppCampaignImpressionIndex{"app_campaign_impression_index"};
    ParameterType<float> AppCampaignLtv{"app_campaign_ltv"};
    ParameterType<float> AppCampaignMinBid{"app_campaign_min_bid"};
    ParameterType<float> AppCampaignProbability{"app_campaign_probability"};
    ParameterType<std::string> AppCampaignType{"app_campaign_type"};

    ParameterType<std::string> AppCreativeID{"app_creative_id"};
    ParameterType<std::string> AppCreativeStageType{"app_creative_stage_type"};
    ParameterType<std::string> AppCreativeStageUrl{"app_creative_stage_url"};
    ParameterType<std::string> AppCreativeTargetGameID{"app_creative_target_game_id"};

    ParameterType<float> AppFrameRate{"app_frame_rate"};
    ParameterType<std::string> AppInstallID{"app_install_id"};
    ParameterType<std::int64_t> AppPlayTime{"app_play_time"};
    ParameterType<std::string> AppSessionID{"app_session_id"};
    ParameterType<float> AppUserLtv{"app_user_ltv"};

    ParameterType<std::string> EventData{"event_data"};
    // Creation has two names, this one and the one for NTP, so an event can carry both times side
    // by side. As 64-bit numbers they have room for milliseconds since 1970, which an int32 has
    // not.
    ParameterType<std::int64_t> EventInfoCreated{"event_info_created"};
    ParameterType<std::int64_t> EventInfoCreatedNTP{"event_info_created_ntp"};
    ParameterType<std::int64_t> EventInfoSubmitted{"event_info_submitted"};
    ParameterType<std::int32_t> EventInfoTimezoneOffset{"event_info_timezone_offset"};
    ParameterType<std::string> EventInfoType{"event_info_type"};
    // Searching the data for the member's name finds nothing: the code says Joint, the wire says
    // join.
    ParameterType<std::string> EventJointID{"event_join_id"};

    // An int32 ends at 2,147,483,647, so a count of bytes would overflow just short of 2 GiB. The
    // value has to come in a coarser unit, and the same goes for the RAM below.
    ParameterType<std::int32_t> GameDeviceAvailableDiskSpace{"game_device_available_disk_space"};
    ParameterType<std::int32_t> GameDeviceAvailableRAM{"game_device_available_ram"};
    ParameterType<std::string> GameDeviceCountry{"game_device_country"};
    ParameterType<std::string> GameDeviceModel{"game_device_model"};
    ParameterType<float> GameDeviceNetworkBandwidth{"game_device_network_bandwidth"};
    ParameterType<std::string> GameDeviceOS{"game_device_os"};
    ParameterType<std::string> GameDevicePlatform{"game_device_platform"};
    ParameterType<std::string> GameDeviceProcessorType{"game_device_processor_type"};
    // A whole number here, while the batched pipeline's device_screen_dpi is a float.
    // AppInstallSchema casts to fit, so the two pipelines can report slightly different values for
    // one device.
    ParameterType<std::int32_t> GameDeviceScreenDPI{"game_device_screen_dpi"};
    ParameterType<std::int32_t> GameDeviceScreenHeight{"game_device_screen_height"};
    // AppInstallSchema fills this with inches, while height and width beside it come from the
    // display's size.
    ParameterType<float> GameDeviceScreenSize{"game_device_screen_size"};
    ParameterType<std::int32_t> GameDeviceScreenWidth{"game_device_screen_width"};
    // AppInstallSchema sends megabytes, so a device with 8 GB gives a number near 8,000 and stays
    // far inside the range.
    ParameterType<std::int32_t> GameDeviceSystemMemory{"game_device_system_memory"};
    // AppInstallSchema writes one of two texts here, TABLET or MOBILE, in capitals.
    ParameterType<std::string> GameDeviceType{"game_device_type"};
    ParameterType<std::string> GameDeviceVersion{"game_device_version"};

    ParameterType<std::string> GameItemContext{"game_item_context"};
    ParameterType<std::string> GameItemType{"game_item_type"};
    ParameterType<std::int32_t> GameItemValue{"game_item_value"};

    ParameterType<std::string> GameLevelContext{"game_level_context"};
    ParameterType<std::string> GameLevelID{"game_level_id"};
    ParameterType<std::string> GameLevelType{"game_level_type"};
    ParameterType<std::int32_t> GameLevelValue{"game_level_value"};

    ParameterType<std::string> GameMLName{"game_ml_name"};
    ParameterType<std::string> GameMLQuestion{"game_ml_question"};
    ParameterType<std::string> GameMLTreatmentGroup{"game_ml_treatment_group"};
    ParameterType<std::string> GameMLValue{"game_ml_value"};

    ParameterType<std::int32_t> GameStageBalance{"game_stage_balance"};
    ParameterType<std::string> GameStageContext{"game_stage_context"};
    ParameterType<std::int32_t> GameStageCount{"game_stage_count"};
    ParameterType<float> GameStageDistance{"game_stage_distance"};
    // An integer, while GameLoadDuration and GameSettingsDuration are floats. The names don't tell
    // the unit, so don't carry a number from one kind to the other without checking it.
    ParameterType<std::int64_t> GameStageDuration{"game_stage_duration"};
    ParameterType<std::int32_t> GameStageEnvObjectCount{"game_stage_env_object_count"};
    ParameterType<std::int32_t> GameStageEnvObjectDamage{"game_stage_env_object_damage"};
    ParameterType<std::int32_t> GameStageEnvObjectHealth{"game_stage_env_object_health"};
    ParameterType<std::string> GameStageEnvObjectID{"game_stage_env_object_id"};
    ParameterType<std::string> GameStageEnvObjectType{"game_stage_env_object_type"};
    ParameterType<std::string> GameStageID{"game_stage_id"};
    ParameterType<std::string> GameStageItem{"game_stage_item"};
    ParameterType<std::string> GameStageOutcome{"game_stage_outcome"};
    ParameterType<std::int32_t> GameStagePlayerObjectCount{"game_stage_player_object_count"};
    ParameterType<std::int32_t> GameStagePlayerObjectDamage{"game_stage_player_object_damage"};
    ParameterType<std::int32_t> GameStagePlayerObjectHealth{"game_stage_player_object_health"};
    ParameterType<std::string> GameStagePlayerObjectID{"game_stage_player_object_id"};
    ParameterType<std::string> GameStagePlayerObjectType{"game_stage_player_object_type"};
    ParameterType<std::int32_t> GameStagePosition{"game_stage_position"};
    ParameterType<float> GameStageProgression{"game_stage_progression"};
    ParameterType<std::string> GameStageRewardID{"game_stage_reward_id"};
    ParameterType<std::string> GameStageRewardType{"game_stage_reward_type"};
    ParameterType<bool> GameStageRewardUsed{"game_stage_reward_used"};
    ParameterType<std::int32_t> GameStageScore{"game_stage_score"};
    ParameterType<std::string> GameStageType{"game_stage_type"};
    ParameterType<std::int32_t> GameStageValue{"game_stage_value"};

    ParameterType<std::string> GameAdmobID{"game_admob_id"};
    ParameterType<std::string> GameAdvertiserID{"game_advertiser_id"};
    // Can be missing from an install event: AppInstallSchema sets it in a step of its own, apart
    // from its constructor, and through IfFilled.
    ParameterType<std::string> GameAppsFlyerID{"game_appsflyer_id"};
    ParameterType<std::string> GameBackend{"game_backend"};
    ParameterType<std::int32_t> GameBootCount{"game_boot_count"};
    ParameterType<std::string> GameButtonClicked{"game_button_clicked"};
    ParameterType<std::int64_t> GameCurrencyAdjustment{"game_currency_adjustment"};
    ParameterType<std::int64_t> GameCurrencyBalance{"game_currency_balance"};
    ParameterType<std::string> GameCurrencyContext{"game_currency_context"};
    // Narrower than the adjustment and the balance above, which have 64 bits: a balance of
    // 3,000,000,000 fits there but not here, so check the range before passing one on.
    ParameterType<std::int32_t> GameCurrencyCredited{"game_currency_credited"};
    ParameterType<std::string> GameCurrencyMethod{"game_currency_method"};
    ParameterType<std::string> GameCurrencyType{"game_currency_type"};
    ParameterType<std::string> GameInfoID{"game_info_id"};
    ParameterType<float> GameLoadDuration{"game_load_duration"};
    ParameterType<std::string> GamePlayerID{"game_player_id"};
    ParameterType<bool> GamePopupShown{"game_popup_shown"};
    ParameterType<bool> GameReinstall{"game_reinstall"};
    ParameterType<std::string> GameSegmentId{"game_segment_id"};
    ParameterType<std::string> GameSegmentedSessionID{"game_segmented_session_id"};
    ParameterType<std::string> GameSessionID{"game_session_id"};
    ParameterType<float> GameSettingsDuration{"game_settings_duration"};
    ParameterType<bool> GameSettingsReceived{"game_settings_received"};
    ParameterType<std::string> GameVendorID{"game_vendor_id"};

    // The batched pipeline has the same spelling, install_mode, in EventKeys. The two are separate
    // objects of different types, so a change to one string doesn't reach the other.
    ParameterType<std::string> InstallMode{"install_mode"};
    ParameterType<std::string> InstallName{"install_name"};

    // The wire name has neither the game_ prefix of its neighbours nor the word name: what goes
    // out is called bundle_id.
    ParameterType<std::string> GameBundleName{"bundle_id"};
    ParameterType<std::string> TovaloSdkVersion{"tovalo_sdk_version"};
    ParameterType<double> MediatorBid{"mediator_bid"};
    // Nothing in the type sets it apart from the other strings; no length is checked or cut here.
    ParameterType<std::string> VeryLongString{"very_long_string"};
    ParameterType<std::string> XPromoAdSetId{"xpromo_adset_id"};

    // For whatever else the game wants to tell.
    ParameterType<std::string> GenericString[5]{
        {"generic_string_0"}, {"generic_string_1"}, {"generic_string_2"}, {"generic_string_3"}, {"generic_string_4"}};
    // The index equals the number in the name, so GenericInt[2] is sent as generic_int_2, and
    // valid indices are 0 to 4. If the size grows without a new name in the list, the added
    // element has a null name.
    ParameterType<std::int32_t> GenericInt[5]{
        {"generic_int_0"}, {"generic_int_1"}, {"generic_int_2"}, {"generic_int_3"}, {"generic_int_4"}};
    // A float holds about seven significant digits: 16,777,217 becomes 16,777,216. Larger whole
    // numbers belong in GenericInt.
    ParameterType<float> GenericFloat[5]{
        {"generic_float_0"}, {"generic_float_1"}, {"generic_float_2"}, {"generic_float_3"}, {"generic_float_4"}};
    // Each generic array counts from 0 by itself, so generic_bool_2 and generic_int_2 are
    // different keys and one event can use both.
    ParameterType<bool> GenericBool[5]{
        {"generic_bool_0"}, {"generic_bool_1"}, {"generic_bool_2"}, {"generic_bool_3"}, {"generic_bool_4"}};
};
// Constant initialisation makes this ready before any start-up code runs, and inline gives all
// source files the same object.
inline constexpr AnalyticParameterTypes Wire;
