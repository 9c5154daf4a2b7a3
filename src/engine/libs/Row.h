// One row of an answer. A cell is nothing (null), a whole number, a number, a text or Bytes.
#pragma once

#include "engine/base/Value.h"

namespace engine {

class Row {
public:
    using Columns = std::vector<std::string>;

    Row(std::shared_ptr<const Columns> columns, std::vector<Value> cells)
        : columns_(std::move(columns)), cells_(std::move(cells)) {}

    const Columns& columns() const { return *columns_; }
    bool has(std::string_view column) const;
    // Nothing when there is no such column.
    const Value& operator[](std::string_view column) const;
    const Value& operator[](size_t index) const { return cells_.at(index); }

private:
    std::shared_ptr<const Columns> columns_;
    std::vector<Value> cells_;
};

}
