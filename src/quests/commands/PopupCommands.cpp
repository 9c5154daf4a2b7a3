/*
 * Opens popups from the story: plain ones by name, rewards, and the card at the end of a location
 * with a photo of the screen; it also shows the lobby's screenplay button. Plain popups and
 * rewards share open(), which hides the dialogue and, once done, tells the conversation to go on.
 * The card runs as a steplet that clears the view, waits, captures, loads the card and only then
 * opens the popup. Where a command waits for a popup, closing and aborting both end it.
 */
#include "quests/commands/PopupCommands.h"

#include "app/scenes/LastDayPhoto.h"
#include "core/ports/IDayTime.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/products/ProductModel.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/ui/screen/DialogueUI.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Texture.h"
#include "engine/base/Text.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lobby/anim/OneShotAnim.h"
#include "lobby/panels/LobbyScreenplayButton.h"
#include "quests/model/QuestRewardUtility.h"
#include "quests/model/StoryDay.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SequencerCommandShowPopup) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandFMShowPopup) { d.base<SequencerCommandShowPopup>(); }
DESCRIBE(SequencerCommandGiveReward) { d.base<SequencerCommandShowPopup>(); }
DESCRIBE(SequencerCommandLocationFinishPopup) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandShowLocationFinishPopup) { d.base<SequencerCommandLocationFinishPopup>(); }
DESCRIBE(SequencerCommandShowLobbyScreenplayButton) { d.base<SequencerCommand>(); }

namespace {

// Short names that scripts use.
std::string pathOf(const std::string& popupName) {
    // The names are matched with their case: "newDoll" becomes "NewDoll/NewDoll". A name that is
    // not listed is returned unchanged, so a script can also give a path itself.
    static const std::map<std::string, std::string> paths{
        {"GiftAlbum", "GiftAlbum/GiftAlbum"},
        {"OldDoll", "OldDoll/OldDoll"},
        {"PickUpLeverPopup", "PickUpLeverPopup/PickUpLeverPopup"},
        {"NewAward", "Newaward/NewAwardPopup"},
        {"LetterPopup", "Letter/LetterPopup"},
        {"newDoll", "NewDoll/NewDoll"},
        {"TabletReceivedPopup", "TabletReceived/TabletReceivedPopup"},
        {"NewspaperPopup", "NewspaperPopup/NewspaperPopup"},
        {"GrandmotherSeeds", "GrandmotherSeeds/GrandmotherSeeds"},
        {"unknownLetter", "LetterUnknown/LetterUnknownPopup"},
        {"FindChestPopup", "FindChestPopup/fm_findChest"},
        {"QuestLogPopup", "QuestLog/questLogPopup"},
    };
    auto found = paths.find(popupName);
    return found == paths.end() ? popupName : found->second;
}

}

void SequencerCommandShowPopup::play(const Value&) {
    PopupArguments arguments;
    // The first two parameters are the name and whether to wait; the rest go to the popup in their
    // order. "LetterPopup,true,a,b" passes a and b.
    for (size_t i = 2; i < parameters().size(); ++i) arguments.push_back(getParameter(i));
    open(pathOf(getParameter(0)), getParameterAsBool(1, true), arguments);
}

void SequencerCommandShowPopup::open(const std::string& popupName, bool waitForClosing,
                                     const PopupArguments& arguments) {
    auto popups = D::i<IPopupManager>();
    if (!popups || popupName.empty()) return stop();
    if (auto ui = S::di<IDialogueUI>()) ui->hide();
    // The arguments are captured by value, since the popup may open after this method has
    // returned.
    PopupRequest request{.opened = [arguments](const Ref<Popup>& popup) { popup->objectiveInit(arguments); }};
    if (waitForClosing) {
        // Both ways out are needed: without the second, an aborted popup would leave the script
        // waiting.
        request.closed = {this, [this] { onCompleted(); }};
        request.aborted = {this, [this] { onCompleted(); }};
    }
    popups->openPopup(popupName, request);
    if (!waitForClosing) onCompleted();
}

// This command is over before the conversation is told to continue.
void SequencerCommandShowPopup::onCompleted() {
    stop();
    if (auto view = DialogueManager::conversationView()) view->onConversationContinue(true);
}

void SequencerCommandGiveReward::play(const Value&) {
    auto manager = D::i<AbstractGEManager>();
    auto product = manager ? manager->getModelManager()->getModel<ProductModel>(getParameter(0)) : nullptr;
    // A product that is unknown or has nothing to apply shows no popup, and the script simply goes
    // on.
    if (!product || product->applicableModifications().empty()) return stop();
    auto day = StoryDay::current().location;
    // The empty second argument keeps its place, so the title, if there is a current location, is
    // the third.
    PopupArguments arguments{getParameter(0), std::string()};
    if (day) arguments.push_back(QuestRewardUtility::titleFor(*day));
    open(rewardPopupName, true, arguments);
}

// By night it is exposed for longer.
static void expose(Texture& photo) {
    constexpr float gain = 1.5f;
    auto light = S::di<IDayTime>();
    if (!light || light->isDay()) return;
    // A table of the 256 possible values saves the calculation for each pixel. 100 becomes 150 and
    // 170 becomes 255; from 171 on the product is cut off at 255, as it would not fit into a byte.
    // Alpha stays as it is.
    std::array<uint8_t, 256> brighter{};
    for (size_t i = 0; i < brighter.size(); i++) brighter[i] = uint8_t(std::min(float(i) * gain, 255.f));
    for (Pixel& pixel : photo.pixels())
        pixel = {brighter[pixel.r], brighter[pixel.g], brighter[pixel.b], pixel.a};
    photo.apply();
}

void SequencerCommandLocationFinishPopup::play(const Value&) { startSteplet(takePicture()); }

// What will be seen through the card's window: of the whole screen, without what lies over it or only passes by.
Steplet SequencerCommandLocationFinishPopup::takePicture() {
    if (auto ui = S::di<IDialogueUI>()) ui->hide();
    showSkipButton(false);
    // Animations marked for the photo stay until it is taken; they go with the second round after
    // the capture.
    for (auto& show : Scenes::findAll<OneShotAnim>())
        if (!show->isForPhoto) show->destroyAnim(0);
    auto view = DialogueManager::conversationView();
    // The script's own delay is left out while the player skips. A missing or unreadable number
    // counts as 0.
    if (!view || !view->isSkipping()) co_yield Seconds{Text::parse<double>(getParameter(0)).value_or(0)};
    co_yield RealSeconds{0.4};
    auto talk = S::di<IDialogueUI>().as<DialogueUI>();
    // The wait is bounded: after one more second the picture is taken even if the dialogue is
    // still displayed.
    for (double until = Time::real() + 1; talk && talk->isDisplayed() && Time::real() < until;)
        co_yield nullptr; // it leaves later on slow devices
    // The screen is captured at the end of a frame, when everything in it has been drawn.
    co_yield EndOfFrame{};
    Ref<Texture> picture = Screen::capture();
    co_yield nullptr; // each of these takes half a frame
    if (picture) expose(*picture);
    // The card is loaded before the popup is asked for; its result is not used here.
    AssetLoad card = Assets::loadAsync(StoryDay::current().card());
    co_yield card;
    LastDayPhoto::keep(picture);
    for (auto& show : Scenes::findAll<OneShotAnim>()) show->destroyAnim(0.5f);
    // One action serves for closing, aborting and a missing manager, so the skip button comes back
    // in each case before the command ends.
    Action<> end{this, [this] {
                     showSkipButton(true);
                     stop();
                 }};
    auto popups = D::i<IPopupManager>();
    if (!popups) {
        end();
        co_return;
    }
    Action<const Ref<Popup>&> show = [picture](const Ref<Popup>& popup) { popup->objectiveInit({picture}); };
    popups->openPopup(popupResource,
                      {.opened = show, .closed = [end] { end(); }, .aborted = [end] { end(); }});
}

void SequencerCommandLocationFinishPopup::showSkipButton(bool isShown) {
    auto ui = S::di<IDialogueUI>().as<DialogueUI>();
    // Asking for the button shows it only while a conversation is active; hiding works at any
    // time.
    if (ui && ui->skipButton) ui->skipButton->setActive(isShown && DialogueManager::isConversationActive());
}

// The command lasts until the button calls back; without a button it ends at once, so the script
// is not held up.
void SequencerCommandShowLobbyScreenplayButton::play(const Value&) {
    if (auto button = LobbyScreenplayButton::instance())
        button->showButton(getParameter(0), {this, [this] { stop(); }});
    else
        stop();
}

}
