/*
 * Lets the player edit the own name, the panda's name and the avatar, and stores them when the
 * button is pressed. onCreate() fills the popup from the dialogue variables, the avatar container
 * and the social network; select() only notes a choice, and continueButton() compares it and the
 * typed names with the old values. A login in between comes back through onSessionChanged(), which
 * takes the account's values as the new old ones.
 */
#include "social/profile/ChangeNamePopup.h"

#include "app/login/ModulesController.h"
#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "dialogue/DialogueLua.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Layout.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "lobby/objects/IsoAlive.h"
#include "lobby/objects/IsoFieldController.h"
#include "quests/model/FMUserDataBinder.h"

namespace game {

DESCRIBE(ChangeNamePopup) {
    using T = ChangeNamePopup;
    d.base<VexelUIPopup>();
    d.field("userLabel", &T::userLabel);
    d.field("userNameInput", &T::userNameInput);
    d.field("pandaNameInput", &T::pandaNameInput);
    d.field("pandaEnabledObjects", &T::pandaEnabledObjects);
    d.field("canNamePanda", &T::canNamePanda);
    d.field("containerParent", &T::containerParent);
    d.field("place", &T::place);
    d.field("fbLogin", &T::fbLogin);
    d.field("fbAvatar", &T::fbAvatar);
    d.field("selectedAvatar", &T::selectedAvatar);
    d.field("okButton", &T::okButton);
    d.field("changeUserNameButton", &T::changeUserNameButton);
    d.field("changePandaNameButton", &T::changePandaNameButton);
    d.call("LoginToSocial", &T::loginToSocial);
}

namespace {

constexpr const char *userNameName = FMUserDataBinder::nameVariable, *networkTag = "fb";

SocialUserPtr socialUser() {
    auto social = D::i<ISocialNetworkService>();
    return social && social->isLogIn() ? social->user() : nullptr;
}

// A network may show the face that was chosen here: then it has no other one to offer.
std::shared_ptr<IPictureDataSource> pictureOf(const SocialUserPtr& user) {
    return user && !user->profileData()["picture"]["data"]["isAvatar"].asBool() ? user->profilePicture()
                                                                                : nullptr;
}

// She is there, or has a name.
bool isPandaKnown() {
    // The popup may open where there is no field; then the stored name alone decides.
    auto field = S::di<IsoFieldController>();
    auto panda = field ? field->getIsoFieldObjectByName("panda").as<IsoAlive>() : nullptr;
    return (panda && panda->isCharacterEnabled()) ||
           D::i<PersistentPrefsManager>()->hasKey(std::string(ChangeNamePopup::pandaNameName) + "_set");
}

}

void ChangeNamePopup::onCreate() {
    VexelUIPopup::onCreate();
    // Both start equal, so the button sees a new face only after another one was selected.
    oldAvatarName_ = selectedAvatarName_ = D::i<UserAvatarContainer>()->currentAvatarName();
    userNameInput->limit = pandaNameInput->limit = longestName;
    okButton->onClick.add({this, &ChangeNamePopup::continueButton});
    changeUserNameButton->onClick.add({userNameInput.get(), &InputField::focus});
    changePandaNameButton->onClick.add({pandaNameInput.get(), &InputField::focus});
    fbAvatar->addOnClickAction({this, &ChangeNamePopup::select});
    showSocial();
    showFaces();
    showNames();
    // The panda's input is filled and read even while these are hidden; an unchanged name isn't
    // written.
    pandaEnabledObjects.setStatus(canNamePanda && isPandaKnown());
    if (auto session = D::i<ModulesController>())
        listen(session->sessionOperationCompleted, {this, &ChangeNamePopup::onSessionChanged});
}

void ChangeNamePopup::objectiveInit(const PopupArguments& arguments) {
    if (!arguments.empty()) loginToSocial();
}

void ChangeNamePopup::onShow(PopupState previous) {
    VexelUIPopup::onShow(previous);
    // The faces need their places first, because select() reads the position of the chosen one.
    containerParent->get<LayoutGroup>()->arrange();
    if (selectOnShow_) select(selectOnShow_);
}

// Who has no name yet is offered that of the network: friends know it.
void ChangeNamePopup::showNames() {
    userLabel->text = Localization::get(userNameLocKey);
    oldUserName_ = DialogueLua::getVariable(userNameName);
    oldPandaName_ = DialogueLua::getVariable(pandaNameName);
    auto user = socialUser();
    // The old name stays empty when the network's is offered, so the button stores the offer even
    // if nothing was typed.
    userNameInput->setText(oldUserName_.empty() && user ? cleanName(user->name()) : oldUserName_);
    pandaNameInput->setText(oldPandaName_);
}

void ChangeNamePopup::showFaces() {
    auto avatars = D::i<UserAvatarContainer>();
    for (auto& name : avatars->getFilteredAvatarNames(true, false)) {
        auto copy = instantiate(place, containerParent);
        copy->setActive(true);
        auto view = avatars->createView(name, copy);
        view->setGoldenFrame(avatars->needGoldenFrame());
        view->addOnClickAction({this, &ChangeNamePopup::select});
        // Selecting waits for onShow(), when the layout has been arranged.
        if (name == oldAvatarName_) selectOnShow_ = view;
    }
}

void ChangeNamePopup::showSocial() {
    auto user = socialUser();
    fbLogin.setStatus(bool(user));
    if (!user) return;
    auto picture = pictureOf(user);
    // The picture's source serves as the avatar's name, so it can be compared with the current
    // one.
    if (picture && picture->dataSource() == oldAvatarName_) selectOnShow_ = fbAvatar;
    // A picture that isn't there yet is asked for, and the event calls showSocialPicture() again.
    // The call below still runs at once, to hide the empty place or show what is there.
    if (picture && !picture->isPictureLoaded()) {
        asked_ = user;
        listen(user->profilePictureLoadingComplete(), {this, &ChangeNamePopup::showSocialPicture});
        user->loadProfilePicture(64, 64);
    }
    showSocialPicture(user.get());
}

// Without one there is nothing to choose.
void ChangeNamePopup::showSocialPicture(ISocialUser*) {
    // The user is looked up afresh: a picture that arrives after a logout finds nobody, and its
    // place is hidden.
    auto user = socialUser();
    auto picture = pictureOf(user);
    auto sprite = picture ? picture->pictureSprite() : nullptr;
    fbAvatar->node()->parent()->setActive(bool(sprite));
    if (!sprite) return;
    fbAvatar->setSprite(sprite);
    // Makes the sprite known under the same name that select() notes for it.
    D::i<UserAvatarContainer>()->addPicture(picture->dataSource(), sprite);
}

void ChangeNamePopup::select(Ref<AvatarView> view) {
    bool isSocial = view->node()->name == avatarFbName;
    // The network's view is told by its node's name; for the others the node's name is the
    // avatar's.
    selectedAvatarName_ = isSocial ? socialUser()->profilePicture()->dataSource() : view->node()->name;
    Vec3 place = view->node()->parent()->localPosition();
    // The first time the mark appears right on the face; after that it slides from one to the
    // next. These are local positions, so mark and places need a common parent.
    if (!selectedAvatar->isActive()) selectedAvatar->setLocalPosition(place);
    selectedAvatar->setActive(true);
    selectedAvatar->toLast();
    Tween::moveLocal(selectedAvatar, place, 0.2).realTime();
}

void ChangeNamePopup::loginToSocial() {
    auto session = D::i<ModulesController>();
    // Who is connected already isn't asked again. The outcome arrives in onSessionChanged().
    if (session && !socialUser()) session->login(false, networkTag);
}

// An account brings its name and face along; a new one has those of the network to offer.
void ChangeNamePopup::onSessionChanged(bool hasWorked) {
    // After a failure the names stay as they were typed; a success replaces them with those of the
    // account.
    if (!hasWorked) return showSocial();
    oldAvatarName_ = selectedAvatarName_ = D::i<UserAvatarContainer>()->currentAvatarName();
    showSocial();
    showNames();
}

std::string ChangeNamePopup::cleanName(const std::string& typed) {
    auto letters = Text::letters(typed);
    // Control characters go, line breaks among them, and the angle brackets, but not what stands
    // between them: "<b>Al</b>" becomes "bAl/b".
    std::erase_if(letters, [](char32_t letter) { return letter < U' ' || letter == U'<' || letter == U'>'; });
    std::string name = Text::trim(Text::fromLetters(letters));
    // Cut by letters, not bytes, so that none is split. The cut can end on a blank, hence the
    // second trim: "Alexandra Maria Stone" is cut after the blank behind "Maria" and ends up with
    // 15 letters.
    return Text::trim(Text::fromLetters(Text::letters(name).substr(0, longestName)));
}

bool ChangeNamePopup::write(const char* variable, const Ref<InputField>& input, std::string& old) {
    std::string name = cleanName(input->text());
    // An emptied input keeps the old name; a name can be replaced but not removed.
    if (name.empty() || name == old) return false;
    DialogueLua::setVariable(variable, name);
    old = name;
    return true;
}

void ChangeNamePopup::continueButton() {
    bool isChanged = write(userNameName, userNameInput, oldUserName_);
    // With |= the second write runs whatever the first one returned; || would skip the panda's
    // name after a new user name.
    isChanged |= write(pandaNameName, pandaNameInput, oldPandaName_);
    if (selectedAvatarName_ != oldAvatarName_) {
        D::i<UserAvatarContainer>()->setCurrentAvatarName(selectedAvatarName_);
        isChanged = true;
    }
    // Cleared after a real change only, so pressing the button without one leaves the mark as it
    // was.
    if (isChanged) DialogueLua::setVariable(UserAvatarContainer::syncedLuaToServerName, false);
    closePopup();
}

}
