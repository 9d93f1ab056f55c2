#include "game/foundation/time/TasksSheduler.h"

#include "engine/data/SceneClass.h"

namespace Sheduler {
SCENE_CLASS(TasksSheduler, Component, maxParallelTasks)

Ref<TasksSheduler> TasksSheduler::Create(const Ref<SceneObject>& object) {
    return object->Add<TasksSheduler>();
}

void TasksSheduler::Shedule(std::shared_ptr<Task> task) {
    m_queue.push_back(std::move(task));
    StartNext();
}

void TasksSheduler::StartNext() {
    if (m_queue.empty() || activeTasks >= maxParallelTasks) return;
    auto task = std::move(m_queue.front());
    m_queue.pop_front();
    Run(RunTask(std::move(task)));
}

Routine TasksSheduler::RunTask(std::shared_ptr<Task> task) {
    ++activeTasks;
    co_await task->Run();
    --activeTasks;
    StartNext();
}
}
