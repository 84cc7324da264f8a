#include "Modules/User/UserService.h"

namespace Velmora::User {

RECORD_MEMBERS(UserProgress, "Velmora.User.UserProgress", mergeState, timestamp)
RECORD_MEMBERS(SocialNetwork, "Velmora.User.SocialNetwork", social, id)
RECORD_MEMBERS(UserInfo, "Velmora.User.UserInfo", userId, platform, version, currentCountry, installCountry, updatedAt,
               installationToken, progress, socialNetworks)

std::string UserInfo::ToString() const {
    return "UserId: " + std::to_string(userId) + ", Platform: " + platform + ", Version: " + version +
           ", CurrentCountry: " + currentCountry + ", InstallCountry: " + installCountry + ", UpdatedAtRaw: " + updatedAt;
}

}
