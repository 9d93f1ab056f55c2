#pragma once

#include "engine/objects/Component.h"
#include "game/gui/lists/IItem.h"
#include "game/link/requests/HttpServer.h"

class ActivatedUpDownButton;
class SlicedSprite;
class TextMesh;

namespace Bravik::Loading {
class PingIndicator;
class ServerChooser;

// A region in the list: its name and, once measured, the ping to its battle server.
class ChooseServerButton : public Component, public IItem {
public:
    static constexpr int notMeasured = 999999;
    int Ping = notMeasured;  // milliseconds

    Ref<TextMesh> lblServerName, lblPing, lblPingVal;
    // While activated, the first marks the region as recommended, and the second shows its ping.
    Ref<ActivatedUpDownButton> recommendedDisabler, infoReceivedActivator;
    Ref<PingIndicator> pingIndicator;
    Ref<SlicedSprite> sizeBg;

    bool IsRecommended() const;
    void IsRecommended(bool on);
    void OnClick();

    Vec2 GetSize() const override;
    void Initialize(const std::vector<std::any>& parameters) override;
    std::string GetUniqId() const override { return ToString(server.region); }
    Ref<SceneObject> MainTransform() const override { return &object; }

private:
    Routine ServerStatusRequest();

    Http::Server server;
    Ref<ServerChooser> serverChooser;
};
}
