#include "standins/ConsentSheet.h"

#include "engine/data/SceneClass.h"
#include "engine/input/BackKey.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "standins/StandIns.h"

SCENE_CLASS(ConsentSheet, Component, service, question, subject, icon, Accept, Cancel)

void ConsentSheet::WhenWoken() {
    BackKey::Claim({this, &ConsentSheet::Cancel});
}

Task<Consent> ConsentSheet::Ask(Question asked) {
    while (open) co_await NextFrame;
    if (presetAnswer) {
        co_await NextFrame;  // the answer never arrives before the caller's call returns
        co_return *presetAnswer;
    }

    const auto screen = StandIns::Open("ConsentSheet");
    if (!screen) co_return Consent::Fail;
    const Ref<ConsentSheet> sheet = open = screen->Get<ConsentSheet>();
    sheet->service->text = StandIns::Text(asked.serviceKey);
    sheet->question->text = StandIns::Text(asked.questionKey);
    sheet->subject->text = asked.subject;
    sheet->icon->picture = asked.icon;

    co_await Until{[sheet] { return !sheet || sheet->answer; }};
    if (!sheet) co_return Consent::Cancel;
    screen->Destroy();
    co_return *sheet->answer;
}
