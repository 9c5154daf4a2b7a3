// Fills described fields from packed data, which may come from another version: fields that the class doesn't know
// and values that don't fit are skipped with a warning.
#pragma once

#include "engine/assets/Data.h"
#include "engine/base/Type.h"

namespace engine {

class Bundle;

class FieldReader {
public:
    explicit FieldReader(Bundle& home) : home_(&home) {}
    FieldReader() = default; // leaves out all links
    virtual ~FieldReader() = default;

    void fill(Described& object, const Type& type, const Data& fields) const {
        fillAt(&object, type, fields);
    }

protected:
    // What a reference means; null with a warning when there is no such thing. Here: an asset.
    virtual Object* find(const Data& reference, const Type& wanted) const;

private:
    void fillAt(void* owner, const Type& type, const Data& fields) const;
    void read(const FieldType& type, void* place, const Data& data) const;

    Bundle* home_ = nullptr; // where its links start
};

}
