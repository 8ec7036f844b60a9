// Servants and wives as they are dressed. A dress of 0 is the plain look; the better ones move.
#pragma once
#include "gameui/node.h"
#include "sornmvc/keys.h"

namespace wire {
struct Herolist;
}

// What somebody of the player's house wears; 0: the plain look, also for a dress that the tables lack
Id wornByServant(Id servant);
Id wornByWife(Id wife);

// Full figures
void setServantImg(const Node& image, Id servant, Id dress = 0);
void setWifeImg(const Node& image, Id wife, Id dress = 0);
void setWifeNodressImg(const Node& image, Id wife, Id dress = 0);             // only where the player may see it
void getSkinface(const Node& image, Id person, const wire::Herolist& entry);  // turns a duellist to his opponent
void blink(const Node& image, std::string_view picture);    // as all of these do, for one who comes without them
void greet(const Node& image, const std::string& picture);  // he comes, blinks and greets
void greetAsSteward(const Node& image);                     // who tells the player what to do

// What somebody who blinks does with his face, until he does something else or somebody else stands there
void greet(const Node& image);                        // he laughs for some seconds, and each wife has her own way
void speak(const Node& image, double seconds = 1.5);  // only his mouth moves
void laughOrSulk(const Node& image, bool laughs);
void feel(const Node& image, std::string_view mood);  // one of those in story.tsv; "": he is at rest

// Heads, and what lies behind
std::string servantIcon(Id servant, Id dress = 0, bool circular = false);
void forServantFace(const Node& box, Id servant, Id dress, Id senior);  // in the frame of his rank
void setWifeHeadImg(const Node& image, Id wife, Id dress = 0);
void setWifebackdropImg(const Node& image, Id wife, Id dress = 0);
std::string getServantBgUrl(Id dress = 0);  // the scene of a dress, else the usual one
std::string getWifeBgUrl(Id dress = 0);
void setServantBackgroundImg(const Node& image, Id dress);
void setWifeBackgroundImg(const Node& image, Id dress);
void setWifeRoomBackgroundImg(const Node& image, Id dress);
void setSkinQuality(const Node& image, Id step);

/// The player may switch the movements off. What moves already goes on.
bool areDressEffectsOff();
void switchDressEffects(bool off);
