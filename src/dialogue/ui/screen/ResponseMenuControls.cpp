/*
 * Hands the answers of a question to buttons and brings these up once its text is written. There
 * are two sets, one for lines with a custom view and one for the others, and a question uses one
 * of them. setResponseButtons fills buttons and marks them visible, setActive(true) only begins
 * the waiting, and update() shows them when the typewriter of the reminder has ended.
 * clearResponseButtons has to run before they are filled anew, because a button counts as free
 * only while it holds no response.
 */
#include "dialogue/ui/screen/ResponseMenuControls.h"

#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Resources.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/ui/base/AbstractDialogueUI.h"
#include "dialogue/ui/base/DialogueUITweener.h"
#include "engine/base/Describe.h"
#include "engine/base/Log.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(ResponseMenuControls) {
    d.base<AbstractUIResponseMenuControls>();
    d.field("panel", &ResponseMenuControls::panel);
    d.field("pcImage", &ResponseMenuControls::pcImage);
    d.field("pcName", &ResponseMenuControls::pcName);
    d.field("buttons", &ResponseMenuControls::buttons);
    d.field("messengerButtons", &ResponseMenuControls::messengerButtons);
    d.field("nguiTimer", &ResponseMenuControls::nguiTimer);
    d.field("goldPanel", &ResponseMenuControls::goldPanel);
    d.field("growingPanel", &ResponseMenuControls::growingPanel);
    d.field("text", &ResponseMenuControls::text);
    d.field("roomForButtons", &ResponseMenuControls::roomForButtons);
    d.field("buttonsInPanel", &ResponseMenuControls::buttonsInPanel);
    d.field("rowHeight", &ResponseMenuControls::rowHeight);
}

void ResponseMenuControls::setActive(bool value) {
    if (reminder) reminder->setActive(value);
    waitsForText_ = value;
    // Going is done here at once, while coming is left to update().
    if (!value) showButtons(false);
    if (pcName) DialogueUIControls::setControlActive(pcName->node(), value);
    if (pcImage) DialogueUIControls::setControlActive(pcImage->node(), value);
    DialogueUIControls::setControlActive(panel, value);
    // Where no portrait or name was set, the template's own stays.
    if (value && pcImage && pcPortraitTexture_) pcImage->sprite = pcPortraitTexture_;
    if (value && pcName && !pcPortraitName_.empty()) pcName->text = pcPortraitName_;
}

void ResponseMenuControls::update() {
    // Without a reminder there is nothing to wait for, and the answers come with the next update.
    if (!waitsForText_ || (reminder && reminder->isTypewriterEffectActive())) return;
    // Reset so that the buttons are brought up once for a question and not in every frame.
    waitsForText_ = false;
    showButtons(true);
}

// They come softly and go at once: the next line takes their place.
void ResponseMenuControls::showButtons(bool value) {
    for (auto* set : {&buttons, &messengerButtons})
        for (auto& button : *set) {
            if (!button) continue;
            auto node = button->node();
            auto tweener = node->get<DialogueUITweener>();
            if (!value && tweener) tweener->playBackward({}, 0);
            // Buttons that got no answer are switched off even while the others come.
            if (value && button->visible)
                DialogueUIControls::setControlActive(node, true);
            else
                node->setActive(false);
        }
    DialogueUIControls::setControlActive(goldPanel, value && showGoldPanel_);
}

void ResponseMenuControls::layOut(int answers) {
    if (text) {
        // Taken at the first call, while the text still has the height of the template; later
        // calls would find it already reduced.
        if (!textHeight_) textHeight_ = text->sizeDelta().y;
        // With a height of 300 and 120 for the buttons, the text has 180 while there are answers
        // and 300 again without them.
        text->setSizeDelta({text->sizeDelta().x, *textHeight_ - (answers > 0 ? roomForButtons : 0)});
    }
    if (!growingPanel) return;
    if (!height_) height_ = growingPanel->sizeDelta().y;
    // The present height, also in the middle of a growth, so a new one goes on from there without
    // a jump.
    float from = growingPanel->sizeDelta().y;
    // Only answers beyond those that fit add rows: 5 answers with room for 3 and a rowHeight of 80
    // make the panel 160 higher.
    float to = *height_ + rowHeight * float(std::max(answers - buttonsInPanel, 0));
    // Before the return below: an older growth would otherwise carry the panel on, away from a
    // height that is already right.
    growing_.cancel();
    if (from == to) return;
    auto setHeight = [panel = growingPanel](float height) {
        panel->setSizeDelta({panel->sizeDelta().x, height});
    };
    growing_ = Tween::value(growingPanel->node(), from, to, 0.2, setHeight).ease(Ease::OutQuad).realTime();
}

void ResponseMenuControls::clearResponseButtons() {
    for (auto* set : {&buttons, &messengerButtons})
        for (auto& button : *set) {
            button->reset();
            // After reset(), which sets visible to false.
            button->visible = showUnusedButtons;
        }
}

void ResponseMenuControls::setResponseButtons(const Responses& responses, const Ref<SceneNode>& target,
                                              bool customView) {
    showGoldPanel_ =
        std::ranges::any_of(responses, [](auto& response) { return response->destinationEntry->price > 0; });
    auto& set = customView ? messengerButtons : buttons;
    // The set that is not used may still be on the screen from the question before.
    for (auto& button : customView ? buttons : messengerButtons) button->node()->setActive(false);
    if (set.empty()) return;
    Responses others;
    for (auto& response : responses) {
        // A position past the end is moved to the nearest button: 7 among 4 buttons takes index 3.
        // These answers are placed during the loop, and the rest wait in others to fill what is
        // still free.
        int position = response->formattedText.position;
        if (position == FormattedText::noAssignedPosition)
            others.push_back(response);
        else
            setResponseButton(set[std::clamp(position, 0, int(set.size()) - 1)], response, target);
    }
    // No more than there are buttons: of 6 answers for 4 buttons the first 4 stay. This comes
    // before the reversal, which would otherwise cut off the first ones.
    others.resize(std::min(others.size(), set.size()));
    bool fromLast = buttonAlignment == ResponseButtonAlignment::ToLast;
    // Buttons are then filled from the last one backwards, so the reversed list keeps the reading
    // order: of A, B and C, C takes the last button and A stands two before it.
    if (fromLast) std::ranges::reverse(others);
    for (auto& response : others) setResponseButton(nextAvailable(set, fromLast), response, target);
    // Counts visible buttons, so unused ones that are shown get their room too. Answers of a
    // custom view take none from the text or the panel.
    layOut(customView ? 0 : int(std::ranges::count_if(set, [](auto& button) { return button->visible; })));
}

// When all are taken the last one is used again.
Ref<ResponseButton> ResponseMenuControls::nextAvailable(const Buttons& buttons, bool fromLast) {
    // A button given away by position already holds its response and is passed over.
    auto isFree = [](const Ref<ResponseButton>& button) { return !button->response; };
    if (fromLast) {
        auto found = std::find_if(buttons.rbegin(), buttons.rend(), isFree);
        return found == buttons.rend() ? buttons.back() : *found;
    }
    auto found = std::ranges::find_if(buttons, isFree);
    return found == buttons.end() ? buttons.back() : *found;
}

void ResponseMenuControls::setResponseButton(const Ref<ResponseButton>& button,
                                             const std::shared_ptr<Response>& response,
                                             const Ref<SceneNode>& target) {
    button->button->setEnabled(true);
    button->setClickable(response->enabled);
    button->visible = true;
    button->target = target;
    button->response = response;
    int price = response->destinationEntry->price;
    auto gold = PlayerWallet::of(Resources::goldResourceName);
    // A price of 50 is too expensive with a balance of 30, but not with exactly 50. Without a
    // wallet entry for gold no answer is marked so.
    button->setPrice(price, gold && gold->balance() < price);
    button->setFormattedText(response->formattedText);
}

void ResponseMenuControls::updateLanguage() {
    for (auto* set : {&buttons, &messengerButtons})
        for (auto& button : *set)
            if (button->response) button->setFormattedText(button->response->formattedText);
}

void ResponseMenuControls::startTimer(float timeout) {
    if (!nguiTimer) return Log::warning("Parlivo: No UISliderTimer component found on timer");
    // The end of the countdown is sent to the node of the DialogueManager; this menu chooses no
    // answer itself.
    nguiTimer->startCountdown(timeout,
                              [] { DialogueManager::instance()->node()->send("OnConversationTimeout"); });
}

void ResponseMenuControls::setPCPortrait(const Ref<Sprite>& portrait, const std::string& name) {
    // Only remembered here; the next setActive(true) puts both on the screen.
    pcPortraitTexture_ = portrait;
    pcPortraitName_ = name;
}

void ResponseMenuControls::setActorPortraitTexture(const std::string& actorName,
                                                   const Ref<Sprite>& portrait) {
    // Compared with the name from setPCPortrait, so a picture for anybody else changes nothing.
    if (actorName != pcPortraitName_) return;
    pcPortraitTexture_ = AbstractDialogueUI::getValidPortraitTexture(actorName, portrait);
    if (pcImage && DialogueDatabaseController::instance()->masterDatabase()->isPlayer(actorName))
        pcImage->sprite = pcPortraitTexture_;
}

}
