// What is read once for the kit and all that stands on it: the headers that nearly every source needs and few change.
#include "conf/conf.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "standard.h"
