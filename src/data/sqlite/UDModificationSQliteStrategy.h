// Modifications have their target and their amount in columns of their own. "model_id" holds an id or a name.
#pragma once

#include "data/sqlite/SQLiteModelProviderStrategy.h"

namespace game {

class UDModificationSQliteStrategy : public SQLiteModelProviderStrategy {
protected:
    void getAdditionalValues(const BaseModel& model, Cells& cells) const override;
    void setAdditionalValues(const Row& row, BaseModel& model) const override;
};

}
