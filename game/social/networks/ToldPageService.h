#pragma once

#include "game/social/networks/PageService.h"

// A service that is told who the player is. The page sends three messages: the application's parameters, the player's profile, and their
// friends.
class ToldPageService : public PageService {
public:
    // Messages from the page.
    void GetAppParametersCallback(const std::string& text);
    void GetProfileInfoCallback(const std::string& text);
    void GetFriendsCallback(const std::string& text);  // [{"uid": "7"}, ...]

    void GetAppParameters() { CallPage("GetAppParameters"); }
    void GetProfileInfo() { CallPage("GetProfileInfo"); }
    void GetFriendsAppUsers();

    void WhenWoken() override;

protected:
    using PageService::PageService;

    virtual std::string Caption(const std::string& message) const = 0;  // the start of its line in the log
    virtual void TakeProfile(const Json& profile) = 0;

    std::string Parameter(const std::string& key) const { return JsonPrefs(app_params).ValueString(key); }
    std::string OfProfile(const std::string& key) const { return JsonPrefs(profile_info).ValueString(key); }

    Json app_params = Json::object(), profile_info = Json::object();

private:
    Routine LogIn();

    bool app_parameters_loaded = false, profile_loaded = false, friends_loaded = false;
};
