// The answer to a query. The columns are known also when there are no rows.
#pragma once

#include "engine/libs/Row.h"

namespace engine {

class Rows : public std::vector<Row> {
public:
    explicit Rows(std::shared_ptr<const Row::Columns> columns) : columns_(std::move(columns)) {}
    const Row::Columns& columns() const { return *columns_; }
    void add(std::vector<Value> cells) { emplace_back(columns_, std::move(cells)); }

private:
    std::shared_ptr<const Row::Columns> columns_;
};

}
