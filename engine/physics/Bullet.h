/*
 * Converts vectors, rotations and poses between the engine's types and Bullet's.
 */
#pragma once

// The physics library and its types. Only this folder's sources include it.
#include <btBulletDynamicsCommon.h>

#include "engine/math/Pose.h"

inline btVector3 ToBullet(Vec3 v) {
    return {v.x, v.y, v.z};
}
inline btQuaternion ToBullet(Quat q) {
    return {q.x, q.y, q.z, q.w};
}
// A btTransform has no place for a scale, so the pose's scale is lost here and must go into the
// shape instead.
inline btTransform ToBullet(const Pose& pose) {
    return btTransform(ToBullet(pose.rotation), ToBullet(pose.position));
}

// Bullet's numbers may be doubles, depending on its build, hence the casts.
inline Vec3 FromBullet(const btVector3& v) {
    return {float(v.x()), float(v.y()), float(v.z())};
}
inline Quat FromBullet(const btQuaternion& q) {
    return {float(q.x()), float(q.y()), float(q.z()), float(q.w())};
}
inline Pose FromBullet(const btTransform& t) {
    return {FromBullet(t.getOrigin()), FromBullet(t.getRotation())};
}
