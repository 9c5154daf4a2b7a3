// Everything that is wrong with the content, for the whole run.
#pragma once

#include "packer/Source.h"

namespace packer {

class Problems {
public:
    // `path` names the part of the file that is meant, such as Popup_Win/Next.
    void error(const Place& place, std::string_view text, std::string_view path = {});
    void warning(const Place& place, std::string_view text, std::string_view path = {});

    // Sorted by place, each once.
    std::vector<std::string> errors() const { return lines(errors_); }
    std::vector<std::string> warnings() const { return lines(warnings_); }

private:
    using List = std::set<std::pair<Place, std::string>>;
    static std::vector<std::string> lines(const List&);
    void add(List&, const Place&, std::string_view text, std::string_view path);

    mutable std::mutex mutex_; // files are read side by side
    List errors_, warnings_;
};

}
