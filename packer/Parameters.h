// What the game goes by until a server sends something else: "parameters.json" in shipped/, and what each feature brings in a
// `*.parameters.json` of its own, with the same keys.
#pragma once

#include "packer/Files.h"
#include "packer/Problems.h"

namespace packer {

class Parameters {
public:
    static constexpr const char *name = "shipped/parameters.json", *ending = ".parameters.json";

    static Source read(const Files& files, Problems& problems); // all of them as one map
    static std::string join(const Files& files);                // the text that ships; empty without any

private:
    static std::vector<std::string> list(const Files& files);
};

}
