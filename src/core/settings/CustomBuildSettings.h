// What a build fixes: its debug profile, the servers, what ships inside it, the store, and where new players start.
#pragma once

#include "core/log/DebugModel.h"
#include "core/registry/SingletonAssetlet.h"

namespace game {

struct AssetBundleServer {
    enum CDN { Cloudflare, Amazon };
    static inline CDN preferred = Cloudflare; // the game server may choose another one
    CDN name = Cloudflare;
    std::string baseUrl;
    static void describe(Describe<AssetBundleServer>&);
};

// Addresses; an empty one means that there is no such server.
struct ServersDescription {
    std::string serverUrl;       // the game's
    std::string assetServerUrl;  // parameters, update information, terms
    std::string reportServerUrl; // crash reports
    std::string eventServerUrl;  // what happens in the game, if the player agrees
    std::vector<AssetBundleServer> bundleServers;

    static ServersDescription allAt(const std::string& address); // as scripts/server.py serves them
    static void describe(Describe<ServersDescription>&);
};

enum class BillingModulePlatforms { Test = 10, Vexel = 15, Stripe = 25 };
enum class Store { GooglePlay, Amazon, Other };

class CustomBuildSettings : public SingletonAssetlet<CustomBuildSettings> {
public:
    DebugModel::Settings debugModelSettings = DebugModel::release;
    ServersDescription debugServers, releaseServers;
    BillingModulePlatforms billingPlatform = BillingModulePlatforms::Test;
    Store androidStore = Store::GooglePlay;
    std::vector<std::string> allowedSocials;
    std::vector<std::string> pictureHosts; // from which faces of players may come, see PictureHosts
    bool writeInDebug = true, writeInDebugWithoutLogs = true, writeInRelease = false; // the log file
    int maxFocusGroupId = 0;
    int forcedFocusGroupId = -1; // -1: none
    bool isForceFocusGroup = false;
    bool promoRecord = false;
    int defaultFocusGroupId = 1;
    int defaultLevelsAvailable = 108;
    int defaultLevelsFocusGroupId = 1;
    int defaultQuestsFocusGroupId = 1;
    int defaultQuestStarsFocusGroupId = 1;
    int defaultAdaptivityVersion = 1; // see AdaptivityVersionModel
    std::string buildIdentifier;
    std::string startVideo;
    std::string storeUrl; // of the game's page; empty: no newer version is asked for
    bool forceHDBundlesDownload = false, forceMDBundlesDownload = false;
    std::string deepLinkDecryptionKey;           // empty: links with encrypted data are off
    std::string reportAccessToken;               // the key for the server of crash reports
    std::string supportAddress;                  // for mails of players
    std::string termsOfUseUrl, privacyPolicyUrl; // empty: the game shows its own pages

    static constexpr int defaultProductsFocusGroupId = 1;

    const std::string& serverUrl() const { return servers().serverUrl; }
    const std::string& assetServerUrl() const { return servers().assetServerUrl; }
    const std::string& reportServerUrl() const { return servers().reportServerUrl; }
    const std::string& eventServerUrl() const { return servers().eventServerUrl; }
    bool haveSocialTag(std::string_view tag) const;
    // Those of the preferred network first; to be tried in this order.
    std::vector<std::string> getAssetBundleServerUrls(AssetBundleServer::CDN preferred) const;
    bool writesLogFile() const;

    static void describe(Describe<CustomBuildSettings>&);

private:
    const ServersDescription& servers() const {
        return debugModelSettings == DebugModel::release ? releaseServers : debugServers;
    }
    bool isForPlayers() const {
        return debugModelSettings == DebugModel::release || debugModelSettings == DebugModel::playtest;
    }
};

}
