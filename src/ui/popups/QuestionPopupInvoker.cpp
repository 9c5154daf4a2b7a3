/*
 * Opens a question popup and hands its answer back through a routine that the caller can wait on.
 * The public calls differ in what they do to the popup once it is open; askPopup does the opening,
 * the waiting and the turn-taking for them.
 */
#include "ui/popups/QuestionPopupInvoker.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Awaited.h"
#include "ui/popups/QuestionPopup.h"

namespace game {

DESCRIBE(QuestionPopupInvoker) {
    d.base<Scriptlet>();
    d.field("popupName", &QuestionPopupInvoker::popupName).tag("names", "popups");
}

void QuestionPopupInvoker::onCreate() { ComponentProvider::registerComponent<QuestionPopupInvoker>(this); }

StepletWithData QuestionPopupInvoker::localizedAsk(const std::vector<std::string>& popupParameters) {
    return customPopupAsk(popupName, PopupArguments(popupParameters.begin(), popupParameters.end()));
}

StepletWithData QuestionPopupInvoker::customPopupAsk(const std::string& popupName,
                                                     PopupArguments popupParameters) {
    // Captured by value, because the popup opens after this call has returned.
    auto opened = [popupParameters](const Ref<Popup>& popup) { popup->objectiveInit(popupParameters); };
    return {*this, askPopup(popupName, {this, opened})};
}

StepletWithData QuestionPopupInvoker::ask(const std::string& popupName, Value defaultValue) {
    auto opened = [defaultValue](const Ref<Popup>& popup) {
        if (auto question = popup.as<IQuestionPopup>()) question->setDefaultAnswerValue(defaultValue);
    };
    return {*this, askPopup(popupName, {this, opened})};
}

// Later questions wait here until the running one is through.
Steplet QuestionPopupInvoker::askPopup(std::string name, Action<Ref<Popup>> opened) {
    while (isAsking_) co_yield nullptr;
    // Nothing yields between the check and this line, so two waiting routines can't both pass.
    isAsking_ = true;
    // Gives the turn back when the routine ends; otherwise every later question would wait
    // forever.
    Lock done({this, [this] { isAsking_ = false; }});
    Awaited<Value> answer; // none where the window has none, or doesn't come
    PopupRequest request;
    request.opened = std::move(opened);
    request.closed = [answer](const Ref<Popup>& popup) {
        auto question = popup.as<IQuestionPopup>();
        answer(question ? question->answer() : Value());
    };
    // An aborted opening must answer as well, or the wait below would not end.
    request.aborted = [answer] { answer({}); };
    request.context = name;
    request.hidePreviousPopup = false;
    D::i<IPopupManager>()->openPopup(name, request);
    co_yield answer;
    // The last value yielded is the result that the caller reads.
    co_yield *answer;
}

}
