#pragma once

#include <core/writing/text/MarkupParser.h>

// Reads the markup of a post or a comment.
class HDMarkupParser : public MarkupParser
{
};
