#include <gtest/gtest.h>

#include <map>

#include "engine/data/SceneClass.h"
#include "engine/data/Templates.h"
#include "engine/objects/Frame.h"

struct Launcher : Component {
    Ref<SceneObject> barrel, missile;
};
SCENE_CLASS(Launcher, Component, barrel, missile)

TEST(TemplateRelease, KeepsExactlyThoseThatSomebodyHolds) {
    // The missile refers to itself (.), which mustn't keep it loaded.
    const std::map<std::string, std::string> texts = {{"Tank", "Tank : Launcher barrel=Barrel missile=@Missile\n    Barrel\n"},
                                                      {"Missile", "Missile : Launcher barrel=.\n"}};
    std::map<std::string, int> reads;
    Templates::find = [&](const std::string& name) { return ++reads[name], Templates::Source{name, texts.at(name)}; };
    const auto readAgain = [&] {  // how many templates are read again after the unused ones were released
        while (Templates::ReleaseUnused()) StepFrame();
        reads.clear();
        EXPECT_TRUE(Templates::Load("Tank")->Get<Launcher>()->missile);
        return reads.size();
    };

    Ref<Launcher> part = Templates::Load("Tank")->Get<Launcher>();
    EXPECT_EQ(readAgain(), 0u) << "a part of it is held";
    const auto copy = std::exchange(part, nullptr)->object.Copy();
    EXPECT_EQ(readAgain(), 1u) << "its copy holds only the missile";
    copy->Destroy();
    StepFrame();
    EXPECT_EQ(readAgain(), 2u) << "nobody holds anything";
    while (Templates::ReleaseUnused()) StepFrame();
    Frame::DestroyEverything();
}
