/*
 * Gathers what has to outlast a wipe and leaves the wiping itself to Wipe. forget() keeps the
 * listed settings and files, and a small new progress with what is unspent and who the player is;
 * forgetPlayer() keeps only what is there for others. Both build their list from live data, so
 * that has to be done before Wipe::runLast(), after which the game must end. clearDatabases() and
 * clearLocalProgress() each apply one half of the list of forget() at once.
 */
#include "social/consent/ClearProgress.h"

#include "core/json/JSON.h"
#include "core/log/DebugModel.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/ServerSidePrefs.h"
#include "data/sync/GEUserDataFileStorage.h"
#include "data/userdata/BaseGEUserDataManager.h"
#include "dialogue/PersistentDataManager.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/billing/BoughtResources.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/ToyStore.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "quests/model/FMUserDataBinder.h"
#include "social/bottle/BottlePost.h"

namespace game {

DESCRIBE(ClearProgress) {
    d.base<Scriptlet>();
    d.field("doNotDestroy", &ClearProgress::doNotDestroy);
    d.call("CleanClick", &ClearProgress::cleanClick);
}

namespace {

// Shared by forget() and the two halves, so a setting or file that should survive them is added
// here. forgetPlayer() goes without it.
const Wipe::Staying& staying() {
    static const Wipe::Staying all{
        .settings = {"TermsPrefKey", "DeviceID", "InstallDate", "Language", "chosenLanguage", "music",
                     "sound", "vibro", "NotificationsOn", "NotificationsProvider", "lastFbUserId",
                     "lastSocialNetworkTag", "fbFakeLogin", BottlePost::sessionPref, "dateTimeFix",
                     ServerSidePrefs::leftBehindKey, PurchaseJournal::begunKey},
        .files = {"device_id", ToyStore::fileName, "saves"}};
    return all;
}

// The journal's entries and marks are known by how their names begin, the unlocked avatars by the
// whole name.
bool staysOf(const std::string& pref) {
    return pref.starts_with(PurchaseJournal::entryPrefix) || pref.starts_with(PurchaseJournal::markPrefix) ||
           pref == UserAvatarContainer::unlockedAvatarsKey;
}

// What this device keeps for the progress of others until they are back.
JSONClass progressOfOthers() {
    auto data = std::dynamic_pointer_cast<BaseGEUserDataManager>(Player::data());
    // Data of another kind, or not loaded yet, can't tell what belongs to others, so nothing is
    // taken from it.
    return data && data->isLoaded() ? data->ofOthers() : nullptr;
}

// What the player has bought begins the new progress, and who he is.
JSONClass newProgress() {
    JSONClass progress;
    progress.include(progressOfOthers());
    auto manager = D::i<AbstractGEManager>();
    // What was bought can't be read from data that isn't loaded, so the new progress then holds at
    // most what is there for others.
    if (!manager || !manager->getUserDataManager()->isLoaded()) return progress;
    BoughtResources::count();
    // With 30 left of a resource, its "count" under "resources" becomes 30 in the new progress.
    for (auto& [resource, amount] : BoughtResources::left())
        progress["resources"].asObject()[resource].asObject()["count"] = amount;
    for (auto& pref : manager->getModelManager()->getModels<PersistentPrefModel>())
        if (staysOf(pref->name())) GEUserDataFileStorage::write(*pref->userData(), progress);
    // Only the assignments of two variables, the name and the avatar, are taken out of the saved
    // story. The rest of the story is left behind.
    std::string story = PersistentDataManager::getSaveData(), person;
    for (const char* variable : {FMUserDataBinder::nameVariable, UserAvatarContainer::userAvatarLuaName})
        person += PersistentDataManager::findAssignment(story, variable);
    // This model isn't one of the manager's. It is made to put the shortened story under the key
    // of the saved game, in the same form as the prefs above. Its user data has to be created
    // before userData() is cast and filled.
    auto saved = std::make_shared<PersistentPrefModel>(0, UserDataBinder::savedGamePrefsKey);
    GEUserData::create(Type::of<PersistentPrefUserData>(), *saved);
    dynamic_cast<PersistentPrefUserData&>(*saved->userData())
        .data.init(person, TimeUtils::getUnixTimeStamp());
    GEUserDataFileStorage::write(*saved->userData(), progress);
    return progress;
}

}

void ClearProgress::onStart() {
    if (!doNotDestroy && !DebugModel::showDebugUI) destroy(node());
}

void ClearProgress::clean(bool quitApp) {
    // Quits only once the wipe is sure to happen; otherwise the game goes on.
    if (forget() && quitApp) Device::quit();
}

bool ClearProgress::forget() {
    Wipe::Staying list = staying();
    list.progress = newProgress();
    return Wipe::runLast(list);
}

bool ClearProgress::forgetPlayer() {
    Wipe::Staying list{.progress = progressOfOthers()};
    // Comes before the loop below, so that the check of the journal's key sees what is left after
    // the player's own entries are gone.
    PurchaseJournal::keepOnlyOthers();
    // A key stays only if the object stored under it has something in it.
    for (const char* key : {ServerSidePrefs::leftBehindKey, PurchaseJournal::begunKey})
        if (JSON::objectOf(Prefs::getText(key)).count()) list.settings.emplace_back(key);
    // Another kind of store gives null here and adds nothing. The sales to others go in as new
    // contents for the store's file, whereas forget() keeps that file as it is, with the player's
    // own sales.
    if (auto* store = dynamic_cast<ToyStore*>(&Sdk::store()))
        if (auto sales = store->soldToOthers(); sales.isObject()) {
            list.documents = JSONClass();
            list.documents[ToyStore::fileName] = sales;
        }
    // The list names settings by key and holds no values, so changed values are saved before the
    // wipe begins.
    Prefs::saveNow();
    return Wipe::runLast(list);
}

void ClearProgress::clearDatabases() { Wipe::forgetFiles(staying().files); }
void ClearProgress::clearLocalProgress() { Wipe::forgetSettings(staying().settings); }

}
