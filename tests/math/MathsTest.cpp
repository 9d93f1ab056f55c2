#include "engine/math/Maths.h"

#include <gtest/gtest.h>

#include "engine/math/Pose.h"

static void ExpectNear(Vec3 a, Vec3 b) {
    EXPECT_LT(Distance(a, b), 1e-3f) << a.x << ' ' << a.y << ' ' << a.z;
}

TEST(Rotation, TurnsTheWayTheGameSteers) {
    ExpectNear(Quat::Euler(0, 90, 0) * Vec3::Forward, Vec3::Right);                      // yaw to the right
    ExpectNear(Quat::Euler(90, 0, 0) * Vec3::Forward, -Vec3::Up);                        // nose down
    ExpectNear(Quat::Euler(30, 0, 90) * Vec3::Right, Quat::Euler(30, 0, 0) * Vec3::Up);  // z first, then x
}

TEST(Rotation, AnglesComeBackInTheRange0To360) {
    for (Vec3 angles : {Vec3{10, 200, 350}, Vec3{300, 5, 0}, Vec3{0, 359, 1}}) ExpectNear(Quat::Euler(angles).EulerAngles(), angles);
    const Quat down = Quat::Euler(90, 40, 10);  // yaw and roll can't be told apart, the rotation must still be the same
    EXPECT_TRUE(Near(Quat::Euler(down.EulerAngles()), down));
}

TEST(Rotation, LooksAlongAnyVector) {
    for (Vec3 v : {Vec3{1, 0, 0}, Vec3{0, 1, 0}, Vec3{0, -1, 0}, Vec3{0, 0, -1}, Vec3{-3, 2, -5}})
        ExpectNear(Quat::Look(v).Forward(), v.Normalised());
    EXPECT_EQ(Quat::Look({}), Quat{});
    ExpectNear(Quat::FromTo({0, 0, 1}, {0, 0, -1}).Forward(), {0, 0, -1});
    const Quat a = Quat::Euler(0, 10, 0), b = Quat::Euler(0, 350, 0);
    EXPECT_NEAR(Angle(a, b), 20, 1e-3f);
    ExpectNear(RotateTowards(a, b, 5).EulerAngles(), {0, 5, 0});
}

TEST(Pose, ChildPosesGoIntoAndOutOfTheirParents) {
    const Pose parent{{1, 2, 3}, Quat::Euler(20, 30, 40), {2, 2, 2}}, child{{4, 5, 6}, Quat::Euler(5, 6, 7), {1, 3, 1}};
    const Pose back = (parent * child).Inside(parent);
    ExpectNear(back.position, child.position);
    ExpectNear(back.scale, child.scale);
    EXPECT_TRUE(Near(back.rotation, child.rotation));
}

TEST(Box, ARayMeetsItFromOutsideAndInside) {
    const Box box = Box::Around({0, 0, 10}, {2, 2, 2});
    float distance = 0;
    EXPECT_TRUE(box.Ray({}, Vec3::Forward, &distance));
    EXPECT_FLOAT_EQ(distance, 9);
    EXPECT_TRUE(box.Ray({0, 0, 10}, Vec3::Up));
    EXPECT_FALSE(box.Ray({}, -Vec3::Forward));
    EXPECT_FALSE(box.Ray({5, 0, 0}, Vec3::Forward));
}

TEST(Numbers, GoTheShortWayAndNeverTooFar) {
    EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_FLOAT_EQ(DeltaAngle(0, 180), 180);
    EXPECT_FLOAT_EQ(DeltaAngle(180, 0), 180);
    EXPECT_FLOAT_EQ(MoveTowardsAngle(350, 10, 5), 355);
    EXPECT_FLOAT_EQ(MoveTowards(1, 0, 5), 0);
    EXPECT_EQ(RoundToInt(2.5), 2);
    EXPECT_EQ(RoundToInt(3.5), 4);
    EXPECT_EQ(RoundToInt(INFINITY), 2147483647);
    EXPECT_EQ(TruncateToInt(-1.9), -1);
    float speed = 0, value = 0;
    for (int i = 0; i < 200; ++i) value = SmoothDamp(value, 10, speed, 0.3f, 0.02f);
    EXPECT_NEAR(value, 10, 0.01f);
}
