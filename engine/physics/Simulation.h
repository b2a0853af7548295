#pragma once

#include <btBulletDynamicsCommon.h>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

// Bullet's side of the room, for the physics classes alone.
class Simulation {
public:
    static btDiscreteDynamicsWorld& World()
    {
        static Simulation simulation;
        return simulation.m_world;
    }

    // Who bounces off whom. What belongs to nobody is only there for rays and triggers.
    enum Group { Nobody = 0, Solid = 1, Body = 2, Limb = 4 };

private:
    // Bullet's own sizes cost each start 4 MB and 2 ms; when these pools are full, the heap serves.
    static btDefaultCollisionConstructionInfo SmallPools()
    {
        btDefaultCollisionConstructionInfo info;
        info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = 256;
        return info;
    }

    btDefaultCollisionConfiguration m_configuration{SmallPools()};
    btCollisionDispatcher m_dispatcher{&m_configuration};
    btDbvtBroadphase m_broadphase;
    btSequentialImpulseConstraintSolver m_solver;
    btDiscreteDynamicsWorld m_world{&m_dispatcher, &m_broadphase, &m_solver, &m_configuration};
};

inline btVector3 ToBullet(const glm::vec3& v)
{
    return {v.x, v.y, v.z};
}
inline btTransform ToBullet(const glm::quat& rotation, const glm::vec3& position)
{
    return btTransform(btQuaternion(rotation.x, rotation.y, rotation.z, rotation.w), ToBullet(position));
}
inline glm::vec3 FromBullet(const btVector3& v)
{
    return {v.x(), v.y(), v.z()};
}
inline glm::quat FromBullet(const btQuaternion& q)
{
    return {q.w(), q.x(), q.y(), q.z()};
}
