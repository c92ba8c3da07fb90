#pragma once

#include <core/service/BSAPIResponse.h>

// What the reader is told about a call that failed; a service may refuse without a word.
inline QString complaint(const BSAPIResponse &response)
{
    return response.errMsg.isEmpty() ? u"获取数据失败"_s : response.errMsg;
}
