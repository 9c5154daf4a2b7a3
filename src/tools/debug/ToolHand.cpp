/*
 * Queues scripts of acts and plays the front one frame by frame until it is done, fails or is held
 * up for too long. doActs() feeds the queue, while tell() only logs the command line that would do
 * the same.
 */
#include "tools/debug/ToolHand.h"

#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "engine/scene/Time.h"
#include "tools/debug/ToolWords.h"

namespace game {

DESCRIBE(ToolHand) { d.base<Scriptlet>(); }

static void refuse(const std::exception& error) {
    Toast::logWithConsole(error.what(), Toast::LogLevel::Warning, 4);
}

bool ToolHand::isBusy() {
    auto hand = D::i<ToolHand>();
    return hand && !hand->scripts_.empty();
}

void ToolHand::tell(const std::string& text) {
    std::string safe; // within the quotes of a shell
    for (char c : text) {
        // The text a$b is logged as a\$b, so that a shell passes it on unchanged.
        if (std::strchr("\"\\$`", c)) safe += '\\';
        safe += c;
    }
    DebugConsole::log("./play --play \"" + safe + "\"");
}

void ToolHand::tell(BaseDebugComponent& tool, const std::string& operation) {
    std::string text = "tool " + Type::of(tool).name() + " " + operation;
    for (auto& word : ToolWords::of(tool)) text += " " + quoted(word);
    tell(text);
}

void ToolHand::doActs(const std::string& text) {
    try {
        // Reading comes first: text that fails here is refused before it is logged or queued.
        ActScript script(Act::read(text), false);
        tell(text);
        ComponentProvider::registerInSingleScope<ToolHand>()->scripts_.push_back(std::move(script));
    } catch (const Error& error) {
        refuse(error);
    }
}

void ToolHand::onFrame() {
    if (scripts_.empty()) {
        // An idle hand keeps the clock fresh, so waiting starts at zero for the next script.
        freeSince_ = Time::real();
        return;
    }
    try {
        auto& script = scripts_.front();
        script.play();
        if (script.obstacle().empty()) freeSince_ = Time::real();
        // Only time behind an obstacle counts: if the way was last free at second 20, the script
        // is given up once the clock passes 30. The catch below then drops it and restarts the
        // clock for the next one.
        if (Time::real() - freeSince_ > patience) throw Error(script.rest());
        if (script.isPlayed()) scripts_.pop_front();
    } catch (const std::exception& error) {
        scripts_.pop_front();
        freeSince_ = Time::real();
        refuse(error);
    }
}

}
