#pragma once

#include <vector>

#include "engine/objects/Component.h"

class LabelLocalizationAgent;
class TextMesh;

// The player's totals from all battles, and the buttons for achievements, rating and clan.
class Statistics : public Component {
public:
    static inline Ref<Statistics> Instance;

    Ref<TextMesh> battlesCount, givenDamage, shoots, hits, accuracy, frags, mileage, deaths;
    Ref<SceneObject> btnAchievements, btnRating, btnClans;
    Ref<SceneObject> btnOk;                                   // closes the page
    Ref<SceneObject> gameCenterButtonsWraper;                 // those that need the phone's game service
    std::vector<Ref<LabelLocalizationAgent>> btnClansAgents;  // empty: those of the button's child "lblClans"
    Ref<SceneObject> btnStatistics;                           // opens the player's page on the web

    void ShowStatistics();  // opens the page

    // Called by the buttons.
    void CloseStatistics();
    void OpenClansWebPageFromStatistics();
    void OpenProfileWebPage();

    void WhenWoken() override;

private:
    void FillTotals();
    void SetupButtons();
    void LabelClanButton();
    void OnGameCenterDisabled();
};
