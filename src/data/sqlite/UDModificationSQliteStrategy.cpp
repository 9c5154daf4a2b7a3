#include "data/sqlite/UDModificationSQliteStrategy.h"

#include "data/entities/UDModification.h"

namespace game {

namespace {

Value cellOf(const std::optional<int64_t>& number) { return number ? Value(*number) : Value(); }

std::optional<int64_t> numberOf(const Value& cell) {
    return cell ? Text::parse<int64_t>(cell.to<std::string>()) : std::nullopt;
}

}

void UDModificationSQliteStrategy::getAdditionalValues(const BaseModel& model, Cells& cells) const {
    auto& modification = static_cast<const UDModification&>(model);
    cells["model_id"] = cellOf(modification.model_id);
    if (!modification.model_id && !modification.model_name_id.empty())
        cells["model_id"] = modification.model_name_id;
    cells["field_value"] = cellOf(modification.change.value);
    cells["field_delta"] = cellOf(modification.change.delta);
}

void UDModificationSQliteStrategy::setAdditionalValues(const Row& row, BaseModel& model) const {
    auto& modification = static_cast<UDModification&>(model);
    modification.model_id = numberOf(row["model_id"]);
    if (!modification.model_id && row["model_id"])
        modification.model_name_id = row["model_id"].to<std::string>();
    modification.change = {numberOf(row["field_value"]), numberOf(row["field_delta"])};
}

}
