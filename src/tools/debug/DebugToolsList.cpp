/*
 * Passes the menu's Close call on to the provider, which does the hiding.
 */
#include "tools/debug/DebugToolsList.h"

#include "tools/debug/DebugToolsProvider.h"

namespace game {

DESCRIBE(DebugToolsList) {
    d.base<BaseDebugComponent>();
    d.call("Close", &DebugToolsList::close);
}

void DebugToolsList::close() {
    if (auto provider = toolsProvider()) provider->onCloseMenu();
}

}
