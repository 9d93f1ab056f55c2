#pragma once

#include <deque>

#include "engine/objects/Component.h"

// Runs jobs that take several frames, in order and only so many at once. Its object must never be hidden: that would end the running jobs
// without freeing their places.
namespace Sheduler {
struct Task {
    virtual ~Task() = default;
    virtual Routine Run() = 0;
};

class TasksSheduler : public Component {
public:
    int maxParallelTasks = 1;

    static Ref<TasksSheduler> Create(const Ref<SceneObject>& object);
    void Shedule(std::shared_ptr<Task> task);

private:
    void StartNext();
    Routine RunTask(std::shared_ptr<Task> task);

    std::deque<std::shared_ptr<Task>> m_queue;
    int activeTasks = 0;
};
}
