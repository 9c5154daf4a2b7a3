/*
 * Makes a widget unusable and shows indicators while a steplet runs, then puts both back. await
 * keeps that steplet as the sign that a lock is held, and stop acts only while the sign is there,
 * so the end of the work, an error and the disabling of the component may all call it. The button
 * variant wraps its click handler in this lock.
 */
#include "ui/spare/AwaitableUIElementLocker.h"

#include "core/steplets/StepletExtensions.h"
#include "core/steplets/StepletRunner.h"

namespace game {

DESCRIBE(AwaitableUIElementLocker) {
    d.base<Scriptlet>();
    d.field("uiElement", &AwaitableUIElementLocker::uiElement);
    d.field("awaitableElements", &AwaitableUIElementLocker::awaitableElements);
}
DESCRIBE(AwaitableButtonLocker) { d.base<AwaitableUIElementLocker>(); }

void AwaitableUIElementLocker::init(Ref<Selectable> element, OnOffObjects indicators) {
    uiElement = std::move(element);
    awaitableElements = std::move(indicators);
    awaitableElements.off();
}

Steplet AwaitableUIElementLocker::await(Steplet routine) {
    // Set before the lock begins, since stop does nothing without it.
    runningSteplet_ = routine;
    run();
    co_yield routine;
    stop();
}

void AwaitableUIElementLocker::run() {
    if (uiElement) previousValue_ = std::exchange(uiElement->interactable, false);
    awaitableElements.on();
}

void AwaitableUIElementLocker::stop() {
    // Emptying the handle makes a second stop return here, so the old value is put back once for
    // each await.
    if (!std::exchange(runningSteplet_, {})) return;
    if (uiElement) uiElement->interactable = previousValue_;
    awaitableElements.off();
}

void AwaitableUIElementLocker::setUsable(bool isUsable) {
    // The remembered value changes too; otherwise the end of a running lock would undo the call.
    previousValue_ = isUsable;
    if (uiElement) uiElement->interactable = isUsable;
}

void AwaitableButtonLocker::init(Work work) {
    awaitableElements.off();
    auto button = uiElement.as<Button>();
    // uiElement has to be set before this call: without a button no handler is added.
    if (!button) return;
    button->onClick.clear();
    button->onClick.add({this, [this, work = std::move(work)] {
                             // The error handler calls stop as well, so an exception that reaches
                             // it also ends the lock.
                             StepletExtensions::startStepletSafe(
                                 *StepletRunner::instance(), await(work()),
                                 {this, [this](const std::exception&) { stop(); }});
                         }});
}

void AwaitableButtonLocker::click() {
    if (auto button = uiElement.as<Button>()) button->onClick.raise();
}

}
