/*
 * Looks up the text of the key and fills in its variables before it becomes the value.
 */
#include "dialogue/spare/SubstitutionUILocalize.h"

#include "core/i18n/Localization.h"
#include "dialogue/lines/FormattedText.h"

namespace game {

DESCRIBE(SubstitutionUILocalize) { d.base<UILocalize>(); }

void SubstitutionUILocalize::onLocalize() { setValue(FormattedText::fillIn(Localization::get(key))); }

}
