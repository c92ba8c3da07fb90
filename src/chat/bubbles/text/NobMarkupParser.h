#pragma once

#include <core/writing/text/MarkupParser.h>

// Reads the markup of a chat text.
class NobMarkupParser : public MarkupParser
{
};
