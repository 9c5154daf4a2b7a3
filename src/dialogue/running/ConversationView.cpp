/*
 * Plays one line at a time and reports when it is over. startSubtitle shows the text and starts
 * the sequence; the end of the sequence, the continue button or a bubble's timeout leads to
 * endSubtitle, which raises finishedSubtitleHandler. The listener answers with the next
 * startSubtitle or with startResponses, whose choice leaves through selectedResponseHandler. Text
 * goes to ui_ or, for barks, to barkUI_. initialize must come before the first line and close
 * after the last, because they add and remove the handlers on UI and sequencer.
 */
#include "dialogue/running/ConversationView.h"

#include "dialogue/lines/ConversationTrace.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(ConversationView) { d.base<PoolableScriptlet>(); }

void ConversationView::initialize(Ref<IDialogueUI> ui, Ref<IBarkConversationUI> barkUI,
                                  Ref<Sequencer> sequencer, const DisplaySettings& settings) {
    ui_ = std::move(ui);
    barkUI_ = std::move(barkUI);
    sequencer_ = std::move(sequencer);
    // Just the address is kept, so the settings must live as long as the view is used, and changes
    // to them take effect at once.
    settings_ = &settings;
    // A pooled view can be used again, so traces of an earlier conversation are wiped.
    subtitle_ = lastNPCSubtitle_ = lastPCSubtitle_ = nullptr;
    isFirst_ = true;
    isMenuOpen_ = isSkipping_ = false;
    if (ui_) ui_->selectedResponseHandler.add({this, &ConversationView::selectResponse});
    sequencer_->finishedSequenceHandler.add({this, &ConversationView::finishSubtitle});
}

void ConversationView::close() {
    // Stopped first, or a delayed text could still appear after the close.
    delay_.stop();
    subtitle_ = nullptr;
    entrySpoken.clear();
    if (sequencer_) {
        // Removed before the sequencer closes, so that its closing can't finish a line.
        sequencer_->finishedSequenceHandler.remove({this, &ConversationView::finishSubtitle});
        sequencer_->close();
    }
    if (ui_) {
        ui_->selectedResponseHandler.remove({this, &ConversationView::selectResponse});
        clearScreen();
        ui_->close();
    }
    // Comes last, because the pool may hand the view out again from here on.
    onReadyToRelease();
}

void ConversationView::startSubtitle(std::shared_ptr<Subtitle> subtitle, bool isPCResponseMenuNext,
                                     bool isPCAutoResponseNext) {
    ConversationTrace::log("ConversationView.StartSubtitle");
    subtitle_ = std::move(subtitle);
    isPCResponseMenuNext_ = isPCResponseMenuNext;
    isPCAutoResponseNext_ = isPCAutoResponseNext;
    // These flags belong to a single line. isSkipping_ isn't among them: it lasts until a menu
    // opens.
    isShown_ = isHurried_ = isForceCompleting_ = false;
    lineStart_ = Time::unscaled();
    auto& entry = *subtitle_->dialogueEntry;
    bool isVisible = shouldShowSubtitle() && !isSkipping_;
    if (ui_ && isVisible && !isBark()) ui_->open();
    // Remembered even if the text isn't shown, since it may serve later as the reminder beside a
    // menu.
    if (subtitle_->hasText())
        (subtitle_->isSpokenByPlayer() ? lastPCSubtitle_ : lastNPCSubtitle_) = subtitle_;

    // When a menu comes next, the text isn't shown on its own; startResponses can show it together
    // with the answers. A delay of 0.5 clears the screen and shows the text half a second later,
    // while one below 0.01 counts as none.
    if (isVisible && !isPCResponseMenuNext) {
        if (entry.subtitleDelay >= 0.01f) {
            clearScreen();
            delay_ = startSteplet(showLater(entry.subtitleDelay));
        } else {
            showSubtitle();
        }
    }
    // Sets waitForContinue_, which finishSubtitle reads, so it has to be done before the sequence
    // starts.
    setupContinueButton();

    sequencer_->entrytag = subtitle_->entrytag;
    sequencer_->setParticipants(subtitle_->speakerInfo ? subtitle_->speakerInfo->transform : nullptr,
                                subtitle_->listenerInfo ? subtitle_->listenerInfo->transform : nullptr);
    sequencer_->playSequence(entry.isoActionSequenceContainer.actualActionSequences(), sequenceText(),
                             settings_->subtitleSettings.informSequenceStartAndEnd,
                             subtitle_->debugEntryInfo);
    if (isSkipping_) sequencer_->forceComplete();
    // Raised before the line can end below, so listeners hear of this line before the next one
    // starts.
    entrySpoken.raise(subtitle_);
    if (mayEndAtOnce())
        finishSubtitle();
    else if (ui_ && !isSkipping_ && entry.dialogueUIMode == parlivo::DialogueUIMode::hiddenFull) {
        clearScreen();
        ui_->hide();
    }
}

// Conditions and directions that take no time. There may be a loop of them, which must not hold up the game.
bool ConversationView::mayEndAtOnce() {
    // A line with visible or pending text, or with commands still running, has to end in the usual
    // way.
    if (isShown_ || delay_.isRunning() || !sequencer_->areCurrentEntryCommandsDone()) return false;
    if (silentFrame_ != Time::frame()) silentLines_ = 0;
    silentFrame_ = Time::frame();
    // The count starts anew each frame. Up to 49 silent lines may end at once in a frame; the 50th
    // is left to the sequencer's finished event.
    return ++silentLines_ < 50;
}

bool ConversationView::shouldShowSubtitle() const {
    auto& settings = settings_->subtitleSettings;
    return subtitle_->hasText() && (subtitle_->isSpokenByPlayer() ? settings.showPCSubtitlesDuringLine
                                                                  : settings.showNPCSubtitlesDuringLine);
}

bool ConversationView::mustWaitForContinue() const {
    using enum ContinueButtonMode;
    auto mode = settings_->subtitleSettings.continueButton;
    if (mode == Never || mode == Always) return mode == Always;
    bool isBeforePC = mode == OptionalBeforePC || mode == NotBeforePC;
    // No other mode waits before a menu. The two BeforePC modes don't wait before an automatic
    // answer either, while OptionalBeforeResponseMenu does.
    return !isPCResponseMenuNext_ && !(isBeforePC && isPCAutoResponseNext_);
}

void ConversationView::setupContinueButton() {
    using enum ContinueButtonMode;
    auto mode = settings_->subtitleSettings.continueButton;
    // The optional modes show the button even where it isn't needed: before a menu the player may
    // press it, but the line also ends without it.
    bool isAlwaysSeen = mode == OptionalBeforeResponseMenu || mode == OptionalBeforePC;
    bool isVisible = subtitle_ && shouldShowSubtitle() && !isSkipping_;
    waitForContinue_ = isVisible && mustWaitForContinue();
    if (ui_) ui_->showContinueButton(isVisible && (isAlwaysSeen || waitForContinue_));
}

std::string ConversationView::sequenceText() const {
    auto& settings = settings_->cameraSettings;
    bool isPlayer = subtitle_->isSpokenByPlayer();
    // A player line whose text is hidden takes the player default just as it is, even if empty, so
    // it need not last as long as reading would take.
    if (subtitle_->sequence.empty() && isPlayer && !shouldShowSubtitle())
        return settings.defaultPlayerSequence;
    std::string text = subtitle_->sequence;
    if (text.empty()) text = isPlayer ? settings.defaultPlayerSequence : settings.defaultSequence;
    // The last resort waits for the reading time: with 3 seconds, {{end}} is replaced by that
    // number.
    if (text.empty()) text = settings.defaultSequence.empty() ? "Delay({{end}})" : settings.defaultSequence;
    float duration = settings_->subtitleSettings.readingTime(subtitle_->formattedText.text);
    return Text::replace(text, "{{end}}", Text::toText(duration));
}

Steplet ConversationView::showLater(double seconds) {
    co_yield Seconds{seconds};
    showSubtitle();
}

void ConversationView::showSubtitle() {
    isShown_ = true;
    if (!isBark()) {
        if (!ui_) return;
        clearScreen();
        onScreen_ = subtitle_;
        ui_->showSubtitle(subtitle_, std::exchange(isFirst_, false));
    } else if (barkUI_) {
        // The bubble reports its timeout through this callback, which counts as a press of
        // continue that the restOfLine check doesn't hold back.
        barkUI_->showSubtitle(subtitle_, {this, [this] { onConversationContinue(true); }});
    }
}

void ConversationView::hideSubtitle() {
    // Just bubbles vanish here. Text in the dialogue UI stays until clearScreen, so that it
    // doesn't flicker between two lines.
    if (std::exchange(isShown_, false) && isBark() && barkUI_) barkUI_->hideSubtitle(subtitle_);
}

void ConversationView::clearScreen() {
    // onScreen_ is set only where ui_ exists, which is why ui_ isn't checked here.
    if (auto old = std::exchange(onScreen_, nullptr)) ui_->hideSubtitle(old);
}

void ConversationView::finishSubtitle() {
    // While a menu is open, the sequencer's event belongs to the menu's sequence and must not end
    // the line.
    if (!subtitle_ || isMenuOpen_ || delay_.isRunning()) return;
    if (isBark()) {
        // A bubble still on screen holds the line; its timeout will come back through
        // onConversationContinue.
        if (barkUI_ && subtitle_->speakerInfo && barkUI_->hasActiveBlob(subtitle_->speakerInfo->id)) return;
        waitForContinue_ = false;
    }
    if (!waitForContinue_ || isHurried_) endSubtitle();
}

void ConversationView::endSubtitle() {
    delay_.stop();
    waitForContinue_ = false;
    hideSubtitle();
    // Raised last, because the listener may start the next line within this call and set the
    // fields anew.
    finishedSubtitleHandler.raise();
}

void ConversationView::showLastNPCSubtitle() {
    // Used for a group, which has no text of its own: the last NPC line is shown again and the
    // conversation moves on.
    if (lastNPCSubtitle_ && settings_->subtitleSettings.showNPCSubtitlesWithResponses && ui_)
        ui_->showSubtitle(lastNPCSubtitle_, false);
    finishSubtitle();
}

void ConversationView::onConversationContinue(bool isBlobTimeOut) {
    if (!subtitle_) return;
    if (isMenuOpen_) {
        // With the menu open, a press just completes the text being typed; it chooses nothing.
        if (ui_->isTyping()) ui_->stopSubtitleTypewriterEffect();
        return;
    }
    // A press too soon after the start of the line is ignored, so that one meant for the previous
    // line doesn't skip this one.
    if (!isBlobTimeOut && Time::unscaled() - lineStart_ < restOfLine) return;
    if (isBark() && barkUI_) barkUI_->hideSubtitle(subtitle_);
    // A press first completes the typed text, and the next one completes the sequence or, if that
    // is done, ends the line. A timeout goes straight to the sequence.
    if (!sequencer_->areCurrentEntryCommandsDone())
        fastForwardEntry(isBlobTimeOut);
    else if (!tryShowFullSubtitleText())
        endSubtitle();
}

void ConversationView::fastForwardEntry(bool isAutomatic) {
    if (isAutomatic || !tryShowFullSubtitleText()) tryForceComplete();
}

bool ConversationView::tryShowFullSubtitleText() {
    // A text still held back by its delay is shown now. The result is true only if typing was cut
    // short, so otherwise the same press goes on to the next step.
    if (delay_.isRunning()) {
        delay_.stop();
        showSubtitle();
    }
    if (!isShown_ || !ui_ || !ui_->isTyping()) return false;
    ui_->stopSubtitleTypewriterEffect();
    return true;
}

bool ConversationView::tryFastForward() {
    // Works once per line, and not after a forced completion. isHurried_ also lets finishSubtitle
    // pass without the continue button.
    if (isForceCompleting_ || std::exchange(isHurried_, true)) return false;
    hideSubtitle();
    sequencer_->makeFastForward();
    return true;
}

bool ConversationView::tryForceComplete() {
    // A second call for the same line does nothing and returns false.
    if (std::exchange(isForceCompleting_, true)) return false;
    sequencer_->forceComplete();
    return true;
}

void ConversationView::skip() {
    if (!subtitle_ || isMenuOpen_) return;
    // isSkipping_ carries over to the following lines, which startSubtitle then completes unseen
    // until a menu opens.
    isSkipping_ = isHurried_ = true;
    delay_.stop();
    hideSubtitle();
    sequencer_->forceComplete();
    if (sequencer_->areCurrentEntryCommandsDone()) finishSubtitle();
}

// The buttons that the settings name, at most once a second.
void ConversationView::onFrame() {
    if (!subtitle_ || !ui_) return;
    auto& input = settings_->inputSettings;
    auto& button = isMenuOpen_ ? input.cancelConversation : input.cancel;
    // Line and menu share the time of the last cancel, so holding the button can't cancel a line
    // and the menu after it within the same second.
    if (button.empty() || Time::real() - lastCancelled_ < 1 || !Input::button(button)) return;
    lastCancelled_ = Time::real();
    isMenuOpen_ ? cancelResponseMenu() : cancelSubtitle();
}

void ConversationView::cancelSubtitle() {
    // Sent before endSubtitle, which may start the next line and replace lastNPCSubtitle_.
    node()->broadcast("OnConversationLineCancelled", lastNPCSubtitle_);
    endSubtitle();
}

void ConversationView::cancelResponseMenu() {
    node()->broadcast("OnConversationCancelled");
    // The empty choice has no response, so the check for disabled answers lets it through.
    selectResponse({});
}

void ConversationView::startResponses(const ConversationState::Responses& responses) {
    isSkipping_ = false;
    // Set before the menu's sequence plays, so that the end of that sequence doesn't finish the
    // line again.
    isMenuOpen_ = true;
    node()->parent()->broadcast("OnConversationResponseMenu", responses);
    if (!subtitle_->responseMenuSequence.empty())
        sequencer_->playSequence({}, subtitle_->responseMenuSequence, false,
                                 "Responce" + subtitle_->debugEntryInfo);
    if (!ui_) return;
    auto& settings = settings_->subtitleSettings;
    std::shared_ptr<Subtitle> reminder;
    // With the setting off, reminder stays null. The player's own line is used if it is the one
    // that led here and this is allowed; otherwise the last NPC line is.
    if (settings.showNPCSubtitlesWithResponses)
        reminder = settings.allowPCSubtitleReminders && lastPCSubtitle_ == subtitle_ ? lastPCSubtitle_
                                                                                     : lastNPCSubtitle_;
    clearScreen();
    ui_->open();
    ui_->showResponses(reminder, responses, settings_->inputSettings.responseTimeout);
}

void ConversationView::selectResponse(const SelectedResponseEventArgs& choice) {
    // Ignores disabled answers and a second choice after the menu has closed.
    if (!isMenuOpen_ || (choice.response && !choice.response->enabled)) return;
    // Closed before the choice goes out, because the listener may start the next line at once and
    // finishSubtitle does nothing while a menu is open.
    isMenuOpen_ = false;
    ui_->hideResponses();
    selectedResponseHandler.raise(choice);
}

}
