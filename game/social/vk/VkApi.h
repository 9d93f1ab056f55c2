/*
 * Builds VkRequest values for VK's web methods; nothing is sent until the caller runs Start on the
 * result. A group type gives the part of the name before the dot, its methods give the part after
 * it, and prepareRequest joins the two. The groups hold no data, so VkApi makes a new one for each
 * call. The request owns its strings and may outlive that temporary group.
 */
#pragma once

#include "game/social/vk/VkRequest.h"

// VK's API methods by group, as in `co_await VkApi::users().get({{"fields", "photo_50"}}).Start()`.
namespace Vkontakte {
struct VkApiBase {
    using Parameters = VkRequest::Parameters;

    virtual ~VkApiBase() = default;
    virtual std::string getMethodsGroup() const = 0;
    // For the group "users" and the method "get" the name becomes "users.get", which CreateWWW
    // puts after "/method/" in the address.
    VkRequest prepareRequest(const std::string& method, Parameters parameters) const {
        return {getMethodsGroup() + "." + method, std::move(parameters)};
    }
};

struct VkApiUsers : VkApiBase {
    std::string getMethodsGroup() const override { return "users"; }
    VkRequest get(Parameters parameters) const { return prepareRequest("get", std::move(parameters)); }
};

struct VkApiFriends : VkApiBase {
    std::string getMethodsGroup() const override { return "friends"; }
    // The parameters may stay empty, since the access token that CreateWWW adds tells VK whose
    // friends are meant.
    VkRequest getAppUsers(Parameters parameters = {}) const { return prepareRequest("getAppUsers", std::move(parameters)); }

    // Spare: nothing calls these.
    VkRequest getOnline(Parameters parameters = {}) const { return prepareRequest("getOnline", std::move(parameters)); }
};

struct VkApiGroups : VkApiBase {
    std::string getMethodsGroup() const override { return "groups"; }
    VkRequest getById(Parameters parameters) const { return prepareRequest("getById", std::move(parameters)); }
    VkRequest join(Parameters parameters) const { return prepareRequest("join", std::move(parameters)); }

    // Spare: nothing calls these.
    VkRequest isMember(Parameters parameters) const { return prepareRequest("isMember", std::move(parameters)); }
};

struct VkApiApps : VkApiBase {
    std::string getMethodsGroup() const override { return "apps"; }
    VkRequest getFriendsList(Parameters parameters) const { return prepareRequest("getFriendsList", std::move(parameters)); }
    VkRequest sendRequest(Parameters parameters) const { return prepareRequest("sendRequest", std::move(parameters)); }
};

struct VkApi {
    static VkApiUsers users() { return {}; }
    static VkApiFriends friends() { return {}; }
    static VkApiGroups groups() { return {}; }
    static VkApiApps apps() { return {}; }
};
}
