#pragma once

namespace platform {

inline constexpr char gameVersion[] = "1.0.0";  ///< as players see it

}  // namespace platform
