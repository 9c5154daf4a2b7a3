/*
 * Drives a conversation as a loop between model and view. gotoState hands a state's subtitle to
 * the view; when the view reports the line finished, onFinishedSubtitle asks the model what
 * follows and goes to the next state, opens the menu or closes. A chosen answer comes back through
 * onSelectedResponse and enters the same loop. open must come first, since the other steps use
 * model_ and view_ without checking them, and a null state is the signal to close.
 */
#include "dialogue/running/ConversationController.h"

#include "data/entities/Resources.h"
#include "dialogue/lines/ConversationTrace.h"
#include "dialogue/running/ConversationModel.h"
#include "dialogue/running/ConversationView.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

// Null before open. After close the model is kept, so the info can still be read.
std::shared_ptr<CharacterInfo> ConversationController::actorInfo() const {
    return model_ ? model_->actorInfo() : nullptr;
}
std::shared_ptr<CharacterInfo> ConversationController::conversantInfo() const {
    return model_ ? model_->conversantInfo() : nullptr;
}

void ConversationController::open(std::shared_ptr<parlivo::ConversationModel> model,
                                  Ref<ConversationView> view, bool alwaysForceResponseMenu,
                                  Action<> endConversationHandler, bool delayStart) {
    model_ = std::move(model);
    view_ = view;
    alwaysForceResponseMenu_ = alwaysForceResponseMenu;
    endConversationHandler_ = std::move(endConversationHandler);
    isActive_ = true;
    model_->informParticipants(conversationStartMessageString());
    // The handlers are attached before the first state, because a line without text or waiting
    // time can finish inside startSubtitle.
    view->finishedSubtitleHandler.add({this, &ConversationController::onFinishedSubtitle});
    view->selectedResponseHandler.add({this, &ConversationController::onSelectedResponse});
    // With delayStart the conversation is active but has no state yet; the caller has to call
    // gotoState.
    if (!delayStart) gotoState(model_->firstState());
}

void ConversationController::close(bool silent) {
    // The flag falls first, so a second call, even one made from within this one, returns here and
    // the end is announced once.
    if (!std::exchange(isActive_, false)) return;
    ConversationTrace::log("ConversationController.Close");
    // Without a state, a late onFinishedSubtitle does nothing.
    state_ = nullptr;
    if (view_) {
        view_->finishedSubtitleHandler.remove({this, &ConversationController::onFinishedSubtitle});
        view_->selectedResponseHandler.remove({this, &ConversationController::onSelectedResponse});
        view_->close();
    }
    model_->informParticipants(conversationEndMessageString());
    // A silent close still informs the participants; it leaves out just the callback.
    if (!silent) doEndConversationCallback();
}

std::shared_ptr<Response> ConversationController::autoResponse() const {
    // Needs a state. If the menu is forced, a single answer still goes by itself when it leads to
    // a group, as a group has no line of its own to offer.
    auto only = state_->pcAutoResponse();
    return only && (!alwaysForceResponseMenu_ || only->destinationEntry->isGroup) ? only : nullptr;
}

void ConversationController::gotoState(std::shared_ptr<ConversationState> state) {
    ConversationTrace::log("ConversationController.GotoState");
    state_ = std::move(state);
    if (!state_) return close(false);
    if (state_->isGroup) return view_->showLastNPCSubtitle();
    // A forecast from the responses found when the state was made. The view needs it before the
    // line starts, to choose text and continue button; onFinishedSubtitle looks again.
    bool isMenuNext = !state_->hasNPCResponse() && state_->hasPCResponses() && !autoResponse();
    view_->startSubtitle(state_->subtitle, isMenuNext, state_->hasPCAutoResponse());
}

void ConversationController::onFinishedSubtitle() {
    ConversationTrace::log("ConversationController.OnFinishedSubtitle");
    if (!state_) return;
    // Scripts and conditions may have changed during the line, so the responses are found anew. An
    // NPC line goes before an automatic answer, that before a menu, and with none of them the
    // conversation ends.
    model_->updateResponses(*state_);
    if (auto next = state_->firstNPCResponse())
        gotoState(model_->getState(next->destinationEntry));
    else if (auto only = autoResponse())
        gotoState(model_->getState(only->destinationEntry));
    else if (state_->hasPCResponses())
        view_->startResponses(state_->pcResponses);
    else
        close(false);
}

void ConversationController::onSelectedResponse(const SelectedResponseEventArgs& choice) {
    ConversationTrace::log("ConversationController.OnSelectedResponse");
    auto destination = choice.destinationEntry();
    // Payment is tried just for a price of 1 or more. With a price of 5, pay is asked for 5, and
    // if it fails the talk goes on at the entry's alternative. A null destination skips payment,
    // and getState turns it into a null state, which closes.
    bool isPaid = !destination || destination->price < 1 ||
                  PlayerWallet::pay(Resources::goldResourceName, destination->price);
    if (!isPaid) destination = model_->getAlternativeEntry(*destination);
    gotoState(model_->getState(destination));
}

void ConversationController::gotoFirstResponse() {
    // Goes through the view as a click would, so it has no effect unless the menu is open and the
    // first answer is enabled.
    if (state_ && state_->hasPCResponses()) view_->selectResponse({state_->pcResponses[0]});
}

void ConversationController::setActorPortrait(const std::string& actorName, int pic) {
    model_->setActorPortrait(actorName, pic);
}

}
