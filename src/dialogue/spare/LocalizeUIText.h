// Shows a text of a LocalizedTextTable on the label beside it. In the default language the label keeps its own.
#pragma once

#include "core/i18n/UILocalize.h"
#include "dialogue/spare/LocalizedTextTable.h"

namespace game {

class LocalizeUIText : public UILocalize {
public:
    Ref<LocalizedTextTable> localizedTextTable;
    static void describe(Describe<LocalizeUIText>&);

protected:
    void onLocalize() override;
};

}
