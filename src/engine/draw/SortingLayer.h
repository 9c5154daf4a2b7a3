// One of the project's sorting layers, by name or number; a later one is drawn over the earlier ones.
#pragma once

namespace engine {

class SortingLayer {
public:
    constexpr SortingLayer(int number = 0) : number_(number) {}
    SortingLayer(std::string_view name); // an unknown one gives the first, with a warning
    SortingLayer(const std::string& name) : SortingLayer(std::string_view(name)) {}
    SortingLayer(const char* name) : SortingLayer(std::string_view(name)) {}

    std::string name() const;
    constexpr operator int() const { return number_; }

private:
    int number_;
};

}
