/*
 * Keeps the pictures of faces by name and the player's choice among them. The choice lives in a
 * script variable; setCurrentAvatarName writes it and raises the event by which views of the
 * player's face renew themselves. A picture comes from the cache, else from the listed assets,
 * else by download, and meanwhile the first item stands in. Unlocked names are held in memory
 * until the persistent prefs are ready and are then merged into them.
 */
#include "lobby/avatars/UserAvatarContainer.h"

#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "dialogue/DialogueLua.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "net/ImageLoader.h"
#include "net/PictureHosts.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(NameObjectPair) {
    d.field("name", &NameObjectPair::name);
    d.field("isLocked", &NameObjectPair::isLocked);
    d.field("isCommon", &NameObjectPair::isCommon);
    d.field("image", &NameObjectPair::image).tag("names", "assets");
}
DESCRIBE(UserAvatarContainer) {
    d.base<Scriptlet>();
    d.field("Items", &UserAvatarContainer::items);
    d.field("viewBlueprint", &UserAvatarContainer::viewBlueprint);
    d.field("changeNamePopup", &UserAvatarContainer::changeNamePopup);
}

void UserAvatarContainer::onCreate() {
    ComponentProvider::registerComponent<UserAvatarContainer>(this);
    loader_ = node()->add<ImageLoader>();
}

// The pointer goes into items and holds only as long as that list isn't changed.
const NameObjectPair* UserAvatarContainer::find(const std::string& name) const {
    auto found = std::ranges::find(items, name, &NameObjectPair::name);
    return found == items.end() ? nullptr : &*found;
}

// Reading may write: when the variable is empty the first item becomes the choice, with the event
// that goes with it. Without items the result is empty.
std::string UserAvatarContainer::currentAvatarName() {
    std::string name = DialogueLua::getVariable(userAvatarLuaName);
    if (!name.empty() || items.empty()) return name;
    setCurrentAvatarName(items[0].name);
    return items[0].name;
}

void UserAvatarContainer::setCurrentAvatarName(const std::string& name) {
    DialogueLua::setVariable(userAvatarLuaName, name);
    // Compared with what this run last set, not with the stored variable, so the first choice of a
    // run raises the event even if that name was already stored. The variable is written before,
    // so listeners read the new name.
    if (name == currentAvatarName_) return;
    currentAvatarName_ = name;
    onCurrentAvatarChanged.raise(spriteOrFirst(name));
    DialogueLua::setVariable(syncedLuaToServerName, false);
}

bool UserAvatarContainer::needGoldenFrame() const {
    return std::ranges::any_of(avatarDecorators_, [](auto& one) { return one && one->needGoldenFrame(); });
}

Ref<Sprite> UserAvatarContainer::getSprite(const std::string& name) {
    auto known = avatarsMap_.find(name);
    if (known != avatarsMap_.end()) return known->second;
    auto item = find(name);
    return item ? avatarsMap_[name] = Assets::load<Sprite>(item->image) : nullptr;
}

Ref<Sprite> UserAvatarContainer::spriteOrFirst(const std::string& name) {
    auto sprite = getSprite(name);
    return sprite || items.empty() ? sprite : getSprite(items[0].name);
}

std::vector<std::string> UserAvatarContainer::getFilteredAvatarNames(bool excludeLocked,
                                                                     bool excludeNotCommon) const {
    std::vector<std::string> names;
    for (auto& item : items)
        if ((item.isCommon || !excludeNotCommon) && !(excludeLocked && isLocked(item.name)))
            names.push_back(item.name);
    return names;
}

bool UserAvatarContainer::isLocked(const std::string& name) const {
    auto item = find(name);
    // An unknown name, such as an address, counts as unlocked. Names still waiting to be written
    // are looked up before the prefs, so an unlock shows at once.
    if (!item || !item->isLocked || newlyUnlocked_.contains(name)) return false;
    auto prefs = D::i<PersistentPrefsManager>();
    return !prefs || !prefs->getJSON(unlockedAvatarsKey).containsKey(name);
}

void UserAvatarContainer::unlock(const std::string& name) {
    if (!isLocked(name)) return;
    newlyUnlocked_.insert(name);
    // Only the first name starts the writer; others that come while it waits for the prefs join
    // the set and are written with it.
    if (newlyUnlocked_.size() == 1) startSteplet(writeUnlocked());
}

Steplet UserAvatarContainer::writeUnlocked() {
    while (!D::i<PersistentPrefsManager>() || !D::i<PersistentPrefsManager>()->isReady()) co_yield nullptr;
    auto prefs = D::i<PersistentPrefsManager>();
    JSONNode unlocked = prefs->getJSON(unlockedAvatarsKey);
    for (auto& name : newlyUnlocked_) unlocked[name] = "True";
    prefs->set(unlockedAvatarsKey, unlocked.toString());
    // Emptied after writing, so that the next unlock makes the size 1 again and starts a new
    // writer.
    newlyUnlocked_.clear();
}

void UserAvatarContainer::addPicture(const std::string& name, Ref<Sprite> sprite) {
    avatarsMap_[name] = std::move(sprite);
}

void UserAvatarContainer::setUserAvatar(const std::string& name, Ref<Sprite> sprite) {
    addPicture(name, std::move(sprite));
    setCurrentAvatarName(name);
}

void UserAvatarContainer::download(const std::string& url, Action<Ref<Sprite>> done) {
    if (auto sprite = getSprite(url)) return done(sprite);
    if (!PictureHosts::allow(url)) return Log::warning("no picture comes from " + url);
    auto& waiting = waiting_[url];
    waiting.push_back(std::move(done));
    if (waiting.size() == 1)
        loader_->loadSpriteByUrl(url, {this, [this, url](Ref<Sprite> sprite) { onDownloaded(url, sprite); }});
}

void UserAvatarContainer::onDownloaded(const std::string& url, Ref<Sprite> sprite) {
    // Taken out before anything is called: after a failure the next download asks the net again,
    // and a callback may ask for more pictures without touching the list being walked.
    auto waiting = std::move(waiting_[url]);
    waiting_.erase(url);
    if (!sprite) return Log::warning("the picture " + url + " can't be had");
    addPicture(url, sprite);
    for (auto& done : waiting) done(sprite);
    if (url == currentAvatarName()) onCurrentAvatarChanged.raise(sprite);
}

Ref<AvatarView> UserAvatarContainer::createView(const std::string& name, const Ref<SceneNode>& parent) {
    if (!viewBlueprint) {
        Log::error("UserAvatarContainer instantiate of null");
        return {};
    }
    auto view = instantiate(viewBlueprint, parent)->get<AvatarView>();
    view->node()->name = name;
    view->setSprite(spriteOrFirst(name));
    if (!getSprite(name)) download(name, {view.get(), &AvatarView::setSprite});
    return view;
}

Ref<AvatarView> UserAvatarContainer::createCurrentAvatarView(const Ref<SceneNode>& parent) {
    std::string name = currentAvatarName();
    // When there are items, the view is made with the first one's name, so that createView starts
    // no download that would write straight into it. The real face comes through the event
    // instead, and a picture that arrives after another choice can't replace the newer one.
    auto view = createView(items.empty() ? name : items[0].name, parent);
    if (!view) return {};
    view->setSprite(currentAvatar());
    if (!getSprite(name)) download(name, {}); // all who show it hear of it
    view->subscribeToChanges(this);
    view->addOnClickAction({this, &UserAvatarContainer::openChangeNamePopup});
    view->setGoldenFrame(needGoldenFrame());
    return view;
}

void UserAvatarContainer::openChangeNamePopup() {
    if (auto popups = D::i<IPopupManager>()) popups->openPopup(changeNamePopup);
}

void UserAvatarContainer::registrateAvatarDecorator(Ref<IUserAvatarDecorator> decorator) {
    avatarDecorators_.push_back(std::move(decorator));
}

void UserAvatarContainer::unregistrateAvatarDecorator(const Ref<IUserAvatarDecorator>& decorator) {
    // Takes out one entry: a decorator registered twice needs this twice.
    auto found = std::ranges::find(avatarDecorators_, decorator);
    if (found != avatarDecorators_.end()) avatarDecorators_.erase(found);
}

}
