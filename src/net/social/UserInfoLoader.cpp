/*
 * Cuts the ids into pages and asks for one page after another, gathering the users until all ids
 * are used up or one page fails.
 */
#include "net/social/UserInfoLoader.h"

namespace game {

void UserInfoLoader::loadMore() {
    if (loaded_ == ids_.size()) return done_(result_, "");
    // With 250 ids and pages of 100 the ends are 100, 200 and 250.
    size_t end = std::min(loaded_ + maxUsers_, ids_.size());
    BaseSocialAPI::Ids page(ids_.begin() + long(loaded_), ids_.begin() + long(end));
    // Moved on before asking, since the answer leads to loadMore() again.
    loaded_ = end;
    api_->ask(&BaseSocialAPI::usersGetInfoFinished, &BaseSocialAPI::usersGetInfo,
              Done([self = shared_from_this(), asked = page.size()](const std::optional<SocialUsers>& users,
                                                                    const std::string& reason) {
                  self->onLoaded(asked, users, reason);
              }),
              page);
}

void UserInfoLoader::onLoaded(size_t asked, const std::optional<SocialUsers>& users,
                              const std::string& reason) {
    // One failed page discards what earlier pages brought.
    if (!users) return done_({}, reason);
    if (users->size() > asked) return done_({}, "Received more users from API than requested");
    std::ranges::copy_if(*users, std::back_inserter(result_), [](auto& user) { return user != nullptr; });
    loadMore();
}

}
