#pragma once

// What the reader has settled about pictures, put to the network as it is now.
namespace PictureMode {

// False: only pictures that are already on the phone are shown.
bool mayLoad();

} // namespace PictureMode
