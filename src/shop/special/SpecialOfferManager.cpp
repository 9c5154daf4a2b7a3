/*
 * Keeps special offers by name in one map, and the generic ones also in a list of their own. What
 * the loader reads arrives in onOffersLoaded(), which retires the old offers, takes the fresh ones
 * and then adds the saved copies from the preferences. Changes of the clock, the pause state, the
 * server's modifications and paid purchases go through updateAll() to the user data of each offer.
 * The saved copies are one JSON object with a member for each offer name, read and written as a
 * whole.
 */
#include "shop/special/SpecialOfferManager.h"

#include "core/json/JSON.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "engine/device/Prefs.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

DESCRIBE(SpecialOfferManager) { d.implements<IStartService>().creates<IStartService>(); }

void SpecialOfferManager::make() {
    ComponentProvider::registerComponent<SpecialOfferManager>(shared_from_this());
}

void SpecialOfferManager::onDataLoaded() {
    // The listener goes in before load(), else offers that are delivered at once would reach
    // nobody.
    specialOfferDownloader_->specialOffersLoaded.add({this, &SpecialOfferManager::onOffersLoaded});
    specialOfferDownloader_->load();
    DateTimeProvider::onDateTimeChanged.add({this, &SpecialOfferManager::updateAll});
    auto player = Player::data();
    player->modificationsFromServerSynced.add({this, &SpecialOfferManager::updateAll});
    D::i<AppStateListener>()->onApplicationPauseEvent.add({this, &SpecialOfferManager::updateAll});
    D::i<PurchaseJournal>()->paid.add({this, &SpecialOfferManager::updateAll});
}

SpecialOfferManager::~SpecialOfferManager() {
    // The getters hand out shared pointers, so an offer can outlive the map; its user data has to
    // be told explicitly.
    for (auto& [name, offer] : specialOffers_) offer->userData->retire();
}

void SpecialOfferManager::updateAll() {
    for (auto& [name, offer] : specialOffers_) offer->userData->update();
}

void SpecialOfferManager::onOffersLoaded(const SpecialOfferLoader::Offers& downloadedOffers) {
    // Retiring needs the map as it was, so it precedes the clearing. Fresh offers go in before the
    // saved copies: with "rainy_day" in both, the copy finds the name taken and is dropped.
    for (auto& [name, offer] : specialOffers_) offer->userData->retire();
    specialOffers_ = {};
    genericOffers_.clear();
    for (auto& offer : downloadedOffers) addSpecialOffer(offer, false);
    loadFromPrefs();
}

SpecialOfferManager::Offer SpecialOfferManager::getSpecialOffer(const std::string& specialOfferName) const {
    auto offer = specialOffers_.find(specialOfferName);
    return offer == specialOffers_.end() ? nullptr : offer->second;
}

std::vector<SpecialOfferManager::Offer> SpecialOfferManager::getAllSpecialOffers() const {
    std::vector<Offer> all;
    for (auto& [name, offer] : specialOffers_) all.push_back(offer);
    return all;
}

SpecialOfferManager::Offer SpecialOfferManager::getAvailableGenericSpecialOffer() const {
    // The first available one in the order of adding wins, so after a load those of the parameters
    // precede the saved copies.
    auto offer = std::ranges::find_if(genericOffers_, [](auto& one) { return one->userData->isAvailable(); });
    return offer == genericOffers_.end() ? nullptr : *offer;
}

bool SpecialOfferManager::isAnyOtherOfferActive(const std::string& offerName) const {
    return std::ranges::any_of(specialOffers_, [&](auto& entry) {
        return entry.first != offerName && entry.second->greedyOffer && entry.second->isActive();
    });
}

bool SpecialOfferManager::commonOfferManagerDisableRequired() const {
    return std::ranges::any_of(specialOffers_, [](auto& entry) {
        return entry.second->greedyOffer && entry.second->isActive() && entry.second->userData->isAvailable();
    });
}

void SpecialOfferManager::addSpecialOffer(const Offer& specialOffer, bool saveInPrefs) {
    // A null offer or a taken name ends it here, so a duplicate is neither saved nor listed as
    // generic.
    if (!specialOffer || !specialOffers_.emplace(specialOffer->name, specialOffer).second) return;
    if (saveInPrefs) saveOfferSettings(*specialOffer);
    if (specialOffer->generic) genericOffers_.push_back(specialOffer);
}

void SpecialOfferManager::loadFromPrefs() {
    JSONArray copies;
    // The loader wants a list while the preferences keep an object, so the member names are left
    // behind; each copy carries its own name.
    for (const JSONNode& copy : getOfferSettings().childs()) copies.add(copy);
    for (auto& offer : SpecialOfferLoader::offerModelsFromJson(copies)) {
        if (!offer) continue;
        // An offer whose end is exactly now still comes back; one that ended a second ago loses
        // its copy in the preferences.
        if (!offer->name.empty() && offer->endDateTime >= DateTimeProvider::now())
            addSpecialOffer(offer, false);
        else
            deleteOfferSettings(offer->name);
    }
}

void SpecialOfferManager::saveOfferSettings(const SpecialOfferModel& offer) {
    if (offer.name.empty()) return;
    JSONNode settings = getOfferSettings();
    settings[offer.name] = offer.toJson();
    storeOfferSettings(settings);
}

void SpecialOfferManager::deleteOfferSettings(const std::string& name) {
    JSONNode settings = getOfferSettings();
    settings.remove(name);
    storeOfferSettings(settings);
}

JSONNode SpecialOfferManager::getOfferSettings() { return JSON::objectOf(Prefs::getText(specialOfferPref)); }

void SpecialOfferManager::storeOfferSettings(const JSONNode& settings) {
    Prefs::setText(specialOfferPref, settings.toString());
    Prefs::save();
}

}
