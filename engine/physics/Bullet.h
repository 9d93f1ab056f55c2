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
inline btTransform ToBullet(const Pose& pose) {
    return btTransform(ToBullet(pose.rotation), ToBullet(pose.position));
}

inline Vec3 FromBullet(const btVector3& v) {
    return {static_cast<float>(v.x()), static_cast<float>(v.y()), static_cast<float>(v.z())};
}
inline Quat FromBullet(const btQuaternion& q) {
    return {static_cast<float>(q.x()), static_cast<float>(q.y()), static_cast<float>(q.z()), static_cast<float>(q.w())};
}
inline Pose FromBullet(const btTransform& t) {
    return {FromBullet(t.getOrigin()), FromBullet(t.getRotation())};
}
