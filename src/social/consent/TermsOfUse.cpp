#include "social/consent/TermsOfUse.h"

#include "app/startup/Loader.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "social/consent/ConsentQuestion.h"

namespace game {

DESCRIBE(TermsOfUse) {
    d.base<Scriptlet>();
    d.field("popup", &TermsOfUse::popup).tag("names", "popups");
    d.field("timeToDropRequest", &TermsOfUse::timeToDropRequest);
}

// The lobby asks the question. Where there is no loader, no lobby will come.
void TermsOfUse::onStart() {
    auto question = std::make_shared<ConsentQuestion>(popup);
    ComponentProvider::registerComponent<ILobbyQuestion>(question);
    StepletRunner::immortalInstance()->runSteplet(ConsentQuestion::fetchWords(question, timeToDropRequest));
    if (!node()->get<Loader>()) startSteplet(question->ask());
}

}
