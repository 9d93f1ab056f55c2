/*
 * Prepares the leaderboard box at each AfterHangarInit event and starts the request that fills it.
 * The request reports the player's experience as the score, and the stats in the answer go to the
 * box's ScoresController. Init therefore sets m_controller before it starts the routine. If the
 * answer has an error or no usable stats, a warning is logged and the box isn't filled.
 */
#include "game/social/leaderboards/ScoresManager.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpRequest.h"
#include "game/link/requests/HttpResponse.h"
#include "game/social/friends/FriendsManager.h"
#include "game/social/leaderboards/ScoresController.h"

SCENE_CLASS(ScoresManager, Component, scoresTemplate, templateContainer)

static const std::string boxName = "ScoresBoxWrapper";

void ScoresManager::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &ScoresManager::Init,
                          0);  // first, so that the new box receives this event, too
}

void ScoresManager::Init() {
    // The copy is made outside the main menu, which may be hidden, so that it wakes.
    if (templateContainer->Children().empty()) {
        const auto made = scoresTemplate->Copy();
        // The lookup below finds the box by this name, also on later events, when no new copy is
        // made.
        made->name = boxName;
        made->Add<FriendsManager>();  // fills the board of friends
        made->Parent(templateContainer);
    }
    const auto box = templateContainer->Child(boxName);
    m_controller = box->Get<ScoresController>();
    box->Active(false);  // until ScoresReceived has filled it
    Run(SaveScoresToServer());
}

Routine ScoresManager::SaveScoresToServer() {
    const auto request = Http::Manager::CreateRequest("/statistics/setScore");
    request->Form.Add("nickName", ProfileInfo::PlayerName());
    request->Form.Add("score", std::to_string(ProfileInfo::Experience()));
    const auto response = co_await Http::Manager::Send(request);
    if (response->HaveErrors) co_return DT::LogWarning("Can't send score to our server. Error: {0}", response->error);
    // This check and the next tell a missing key from a value that is no dictionary, so the log
    // shows which it was.
    if (!response->Prefs.Contains("stats")) co_return DT::LogWarning("Not found 'stats' key in Statistics result");

    const Json* stats = response->Prefs.ValueObjectDict("stats", nullptr);
    if (!stats) co_return DT::LogWarning("Can't convert 'stats' object to Dictionary");
    // Awaited here, so the filling is part of this component's routine and goes on while the box
    // is hidden.
    co_await m_controller->ScoresReceived(*stats);
}
