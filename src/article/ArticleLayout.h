#pragma once

// The heights of what stands above and below an article's scroll, in points.
namespace ArticleLayout {

constexpr double titleBar = 64;
constexpr double statusStrip = 22; // stays when the title bar is away
constexpr double commentBar = 50;

} // namespace ArticleLayout
