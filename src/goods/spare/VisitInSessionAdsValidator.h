// It was offered here only so often in the session in which this one came.
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class VisitInSessionAdsValidator : public BaseAdsValidator {
public:
    int maxVisitCount = 1;

    bool validate() override;
    static void describe(Describe<VisitInSessionAdsValidator>&);

protected:
    void initialize() override { sessionId_ = AdHistory::currentSession(); }

private:
    int sessionId_ = UserSessionModel::unknownId;
};

}
