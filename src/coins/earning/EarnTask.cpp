/*
 * Reads a task's four texts from JSON, in the order the struct declares them.
 */
#include "EarnTask.h"

#include <kit/text/Values.h>

EarnTask EarnTask::from(const QJsonValue &task)
{
    return {Values::text(task[u"m_Item1"]), Values::text(task[u"m_Item2"]), Values::text(task[u"m_Item3"]),
            Values::text(task[u"m_Item4"])};
}
