/*
 * Fetches a label's text from the table by its key, or warns when the table or the key is missing.
 */
#include "dialogue/spare/LocalizeUIText.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(LocalizeUIText) {
    d.base<UILocalize>();
    d.field("localizedTextTable", &LocalizeUIText::localizedTextTable);
}

void LocalizeUIText::onLocalize() {
    // A known key without a text in this language passes here and gives an empty text, without a
    // warning.
    if (localizedTextTable && localizedTextTable->containsField(key))
        setValue(localizedTextTable->getText(key));
    else
        DebugConsole::log("Parlivo: No localized text '" + key + "' for " + node()->name + ".",
                          LogType::Warning);
}

}
