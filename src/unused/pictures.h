// Pictures that no screen shows.
#pragma once
#include "gameui/pictures.h"

inline constexpr ArtPaths getFeastDeskTopUrl{"stage/backdrop/backdrop/bd*1u.png"};  // banquet table top
inline constexpr ArtPaths getFoodImageUrl{"stage/backdrop/table/edibles*.png"};     // banquet dish
inline constexpr ArtPaths getAcademyImgUrl{"academy/bg/*.jpg"};                     // academy room background
inline constexpr ArtPaths getPalaceAShuUrl{"palaceA/bname/*.png"};                  // palace building name, second form
inline constexpr ArtPaths getServantNameIconUrl{"disciple/compellation/*.png"};     // name picture
