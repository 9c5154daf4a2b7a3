// Also fills in the variables of the story: "Good morning, [var=Name]!"
#pragma once

#include "core/i18n/UILocalize.h"

namespace game {

class SubstitutionUILocalize : public UILocalize {
public:
    static void describe(Describe<SubstitutionUILocalize>&);

protected:
    void onLocalize() override;
};

}
