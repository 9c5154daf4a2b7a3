/*
 * Ties the build's settings to their keys and answers questions that combine several of them. The
 * debug profile picks the set of servers and has a say in whether a log file is written. Only the
 * release profile uses releaseServers; the others, playtest included, use debugServers.
 */
#include "core/settings/CustomBuildSettings.h"

namespace game {

DESCRIBE_ENUM(AssetBundleServer::CDN, Cloudflare, Amazon);
DESCRIBE_ENUM(BillingModulePlatforms, Test, Vexel, Stripe);
DESCRIBE_ENUM(Store, GooglePlay, Amazon, Other);
DESCRIBE(AssetBundleServer) {
    d.field("name", &AssetBundleServer::name);
    d.field("baseUrl", &AssetBundleServer::baseUrl);
}
DESCRIBE(ServersDescription) {
    d.field("serverUrl", &ServersDescription::serverUrl);
    d.field("assetServerUrl", &ServersDescription::assetServerUrl);
    d.field("reportServerUrl", &ServersDescription::reportServerUrl);
    d.field("eventServerUrl", &ServersDescription::eventServerUrl);
    d.field("bundleServers", &ServersDescription::bundleServers);
}
DESCRIBE(CustomBuildSettings) {
    using S = CustomBuildSettings;
    d.base<Assetlet>();
    // This key starts with a capital, unlike the others here and unlike the member's own name.
    d.field("DebugModelSettings", &S::debugModelSettings);
    d.field("debugServers", &S::debugServers);
    d.field("releaseServers", &S::releaseServers);
    d.field("billingPlatform", &S::billingPlatform);
    d.field("androidStore", &S::androidStore);
    d.field("allowedSocials", &S::allowedSocials);
    d.field("pictureHosts", &S::pictureHosts);
    d.field("writeInDebug", &S::writeInDebug);
    d.field("writeInDebugWithoutLogs", &S::writeInDebugWithoutLogs);
    d.field("writeInRelease", &S::writeInRelease);
    d.field("maxFocusGroupId", &S::maxFocusGroupId);
    d.field("forcedFocusGroupId", &S::forcedFocusGroupId);
    d.field("isForceFocusGroup", &S::isForceFocusGroup);
    d.field("promoRecord", &S::promoRecord);
    d.field("defaultFocusGroupId", &S::defaultFocusGroupId);
    d.field("defaultLevelsAvailable", &S::defaultLevelsAvailable);
    d.field("defaultLevelsFocusGroupId", &S::defaultLevelsFocusGroupId);
    d.field("defaultQuestsFocusGroupId", &S::defaultQuestsFocusGroupId);
    d.field("defaultQuestStarsFocusGroupId", &S::defaultQuestStarsFocusGroupId);
    d.field("defaultAdaptivityVersion", &S::defaultAdaptivityVersion);
    d.field("buildIdentifier", &S::buildIdentifier);
    d.field("startVideo", &S::startVideo);
    d.field("storeUrl", &S::storeUrl);
    d.field("forceHDBundlesDownload", &S::forceHDBundlesDownload);
    d.field("forceMDBundlesDownload", &S::forceMDBundlesDownload);
    d.field("deepLinkDecryptionKey", &S::deepLinkDecryptionKey);
    d.field("reportAccessToken", &S::reportAccessToken);
    d.field("supportAddress", &S::supportAddress);
    d.field("termsOfUseUrl", &S::termsOfUseUrl);
    d.field("privacyPolicyUrl", &S::privacyPolicyUrl);
}

// Fills the members by position, so the values must follow the order of their declaration: four
// addresses, then the list of bundle servers. An address A gives one bundle server at A/bundles.
ServersDescription ServersDescription::allAt(const std::string& address) {
    return {address, address, address, address, {{AssetBundleServer::Cloudflare, address + "/bundles"}}};
}

// Compares whole tags, case included; an empty list has none.
bool CustomBuildSettings::haveSocialTag(std::string_view tag) const {
    return std::ranges::find(allowedSocials, tag) != allowedSocials.end();
}

// Goes over the list twice: first for servers with the preferred name, then for the rest, keeping
// the list's order within each group. With Amazon a, Cloudflare c, Amazon b and Cloudflare
// preferred, the result is c, a, b.
std::vector<std::string> CustomBuildSettings::getAssetBundleServerUrls(
    AssetBundleServer::CDN preferred) const {
    std::vector<std::string> urls;
    for (bool isPreferred : {true, false})
        for (auto& server : servers().bundleServers)
            if ((server.name == preferred) == isPreferred) urls.push_back(server.baseUrl);
    return urls;
}

// Playtest counts as a build for players, so writeInRelease decides for it although it uses the
// debug servers. A profile that matches none of these cases writes no file.
bool CustomBuildSettings::writesLogFile() const {
    if (isForPlayers()) return writeInRelease;
    return (writeInDebug && debugModelSettings == DebugModel::debug) ||
           (writeInDebugWithoutLogs && debugModelSettings == DebugModel::debugWithoutLogs);
}

}
