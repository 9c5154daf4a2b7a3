// Turns what authors write for the fields of a class into packed data, and reports what doesn't fit.
#pragma once

#include "packer/Work.h"

namespace packer {

class FieldWriter {
public:
    explicit FieldWriter(Work& work) : work(work) {}
    virtual ~FieldWriter() = default;

    // All fields that a map gives.
    Data fields(const Source& map, const Type& type);
    Data value(const Source& source, const engine::FieldType& type);

protected:
    virtual Data reference(const Source& path, const Type& wanted); // here: to an asset
    // The object that has an operation, for a UiEvent.
    virtual Data receiver(const Source& path, const std::string& operation);

    virtual void error(const Place& place, const std::string& text) const { work.error(place, text); }
    // For fields with the tag "names". `prefix` stands before each name.
    void checkNames(const Source& given, const std::string& list, const std::string& prefix = "");
    void checkCount(const Source& given, const engine::Field& field);
    void refuseField(const Type& type, const std::string& name, const Place& place) const; // it has no such
    const Source& project(const std::string& list); // in content/project.yaml
    // Reports it and gives nothing.
    Data refuse(const Source& source, const std::string& wanted);

    Work& work;

private:
    Data numbers(const Source& source, size_t least, size_t most, const char* what);
    Data enumValue(const Source& source, const Type& type);
    Data owned(const Source& source, const Type& wanted);
    Data curve(const Source& source);
    Data calls(const Source& source);
    void checkActs(const Source& acts);

    std::optional<Source> project_; // read when something from it is named
};

// The value that a word stands for where the field takes any: a bool, a number or a text.
Data plainValue(const Source& source);

}
