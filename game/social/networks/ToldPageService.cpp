#include "game/social/networks/ToldPageService.h"

#include "game/social/networks/NetworkTools.h"
#include "game/social/networks/WebTools.h"

void ToldPageService::WhenWoken() {
    PageService::WhenWoken();
    Listen("GetAppParametersCallback", {this, &ToldPageService::GetAppParametersCallback});
    Listen("GetProfileInfoCallback", {this, &ToldPageService::GetProfileInfoCallback});
    Listen("GetFriendsCallback", {this, &ToldPageService::GetFriendsCallback});
    Run(LogIn());
}

// A page that never answers only blocks this routine. The hub lets the game start without it.
Routine ToldPageService::LogIn() {
    co_await NextFrame;  // by then the hub is listening
    GetAppParameters();
    GetProfileInfo();
    co_await Until{[this] { return app_parameters_loaded && profile_loaded; }};
    GetFriendsAppUsers();
    co_await Until{[this] { return friends_loaded; }};
    LoginSucceed(*this);
}

void ToldPageService::GetAppParametersCallback(const std::string& text) {
    const Json parameters = NetworkTools::Parse(text);
    app_params = parameters.is_object() ? parameters : Json::object();
    app_parameters_loaded = true;
    for (const char* proof : {"auth_sig", "sig", "session_key", "session_secret_key"}) NetworkTools::KeepOutOfLog(Parameter(proof));
    WebTools::LogToConsole(Caption("GetAppParametersCallback") + ToJsonString(app_params));
}

void ToldPageService::GetProfileInfoCallback(const std::string& text) {
    WebTools::LogToConsole(Caption("GetProfileInfoCallback") + text);
    TakeProfile(NetworkTools::Parse(text));
    profile_loaded = true;
}

void ToldPageService::GetFriendsAppUsers() {
    friends_loaded = false;
    CallPage("GetFriendsAppUsers");
}

void ToldPageService::GetFriendsCallback(const std::string& text) {
    friendsAppUsers = NetworkTools::Texts(NetworkTools::Parse(text), "uid");
    friends_loaded = true;
}
