#include "tools/debug/ToolHand.h"

#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(ToolHand) { d.base<Scriptlet>(); }

static void refuse(const Error& error) { Toast::logWithConsole(error.what(), Toast::LogLevel::Warning, 4); }

std::string ToolHand::quoted(const std::string& word) {
    bool isPlain = !word.empty() && word.find_first_of(" \t;'") == word.npos;
    std::string inside = word;
    std::erase(inside, '\'');
    return isPlain ? word : "'" + inside + "'";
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
    if (scripts_.empty()) return;
    try {
        scripts_.front().play();
        if (scripts_.front().isPlayed()) scripts_.pop_front();
    } catch (const Error& error) {
        scripts_.pop_front();
        refuse(error);
    }
}

}
