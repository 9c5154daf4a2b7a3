#include "tools/debug/ToolHand.h"

#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(ToolHand) { d.base<Scriptlet>(); }

static void refuse(const std::exception& error) {
    Toast::logWithConsole(error.what(), Toast::LogLevel::Warning, 4);
}

std::string ToolHand::quoted(const std::string& word) {
    bool isPlain = !word.empty() && word.find_first_of(" \t;'") == word.npos;
    std::string inside = word;
    std::erase(inside, '\'');
    return isPlain ? word : "'" + inside + "'";
}

bool ToolHand::isBusy() {
    auto hand = D::i<ToolHand>();
    return hand && !hand->scripts_.empty();
}

void ToolHand::tell(const std::string& text) { DebugConsole::log("./play --play \"" + text + "\""); }

void ToolHand::doActs(const std::string& text) {
    try {
        ActScript script(Act::read(text), false);
        tell(text);
        ComponentProvider::registerInSingleScope<ToolHand>()->scripts_.push_back(std::move(script));
    } catch (const Error& error) {
        refuse(error);
    }
}

void ToolHand::onFrame() {
    if (scripts_.empty()) {
        freeSince_ = Time::real();
        return;
    }
    try {
        auto& script = scripts_.front();
        script.play();
        if (script.obstacle().empty()) freeSince_ = Time::real();
        if (Time::real() - freeSince_ > patience) throw Error(script.rest());
        if (script.isPlayed()) scripts_.pop_front();
    } catch (const std::exception& error) {
        scripts_.pop_front();
        freeSince_ = Time::real();
        refuse(error);
    }
}

}
