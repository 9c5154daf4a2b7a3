/*
 * Turns changes into JSON and back, so both directions must agree on the keys. The key that holds
 * the new content also tells its kind: text, value or delta.
 */
#include "goods/billing/StoredChanges.h"

namespace game {

JSONArray StoredChanges::write(const UDModifications& changes) {
    JSONArray list;
    for (auto& change : changes) {
        JSONClass json;
        json["type"] = change->model_name();
        if (change->model_id) json["id"] = *change->model_id;
        json["model"] = change->model_name_id;
        json["field"] = change->field_name;
        // Just one of the three keys is written, text before value before delta; a change with
        // none of them becomes a delta of 0.
        if (change->isString)
            json["text"] = change->string_value;
        else if (change->change.value)
            json["value"] = *change->change.value;
        else
            json["delta"] = change->change.delta.value_or(0);
        if (change->doNotSync) json["stays"] = true; // on this device
        list.add(json);
    }
    return list;
}

UDModifications StoredChanges::read(const JSONNode& json) {
    UDModifications changes;
    for (auto& one : json.childs()) {
        auto change = std::make_shared<UDModification>();
        change->setModelName(one["type"].value());
        // A type that yields no modelType drops this change alone; the rest of the list is still
        // read.
        if (!change->modelType) continue;
        change->model_id = Text::parse<int>(one["id"].value());
        change->model_name_id = one["model"].value();
        change->field_name = one["field"].value();
        // The key counts, not its content, so an empty text comes back as a text.
        change->isString = one.containsKey("text");
        change->string_value = one["text"].value();
        change->change = {Text::parse<int64_t>(one["value"].value()),
                          Text::parse<int64_t>(one["delta"].value())};
        change->doNotSync = one.containsKey("stays");
        changes.push_back(std::move(change));
    }
    return changes;
}

}
