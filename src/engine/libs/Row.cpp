/*
 * Finds cells by the exact name of their column, searching from the front, so the first of two
 * equal names wins.
 */
#include "engine/libs/Row.h"

namespace engine {

bool Row::has(std::string_view column) const {
    return std::find(columns_->begin(), columns_->end(), column) != columns_->end();
}

const Value& Row::operator[](std::string_view column) const {
    // Static, because the caller gets a reference to it.
    static const Value nothing;
    auto place = std::find(columns_->begin(), columns_->end(), column);
    return place == columns_->end() ? nothing : cells_[place - columns_->begin()];
}

}
