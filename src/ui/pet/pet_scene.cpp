#include "ui/pet/pet_scene.h"

#include <algorithm>

namespace vebo {

PetScene petScene(const PetCue &cue, const PetSpace &space) {
    using namespace PetEase;
    using enum MascotMood;
    using enum DustForm;
    const double radius = space.petSize / 2;

    // clang-format off
    switch (cue.kind) {
    //   time  ease       mood       form      amount trail spin  glow
    case PetSceneKind::weave:
        return {.x = 0, .depth = 34, .steps = {
        {0.55, easeOut,   idle,      orb,      0,     0.18, 0.35, 0},
        {0.8,  easeInOut, thinking,  orb,      0,     0.1,  0.35, 0,    {.glances = true}},
        {1.3,  easeInOut, thinking,  fountain, 1,     0.1,  1.2,  0.5,  {.glances = true, .sway = {1.5, 0.6}}},
        {3.4,  linear,    thinking,  fountain, 1,     0.1,  1.2,  0.5,  {.look = {0.3, 0}, .glances = true, .sway = {1.5, 0.6}}},
        {3.8,  easeInOut, done,      fountain, 0,     0.1,  0.6,  0},
        {4.1,  easeInOut, done,      orb,      0,     0.1,  0.35, 0},
        }, .hidingTime = 4.5};

    case PetSceneKind::whirl: {
        const double heat = cue.heated ? 0.65 : 0;
        const double shake = cue.heated ? 0.6 : 0;
        return {.x = 0, .depth = 38, .steps = {
        {0.55, easeOut,   idle,      disk,     0,     0.18, 0.35, 0},
        {1.15, easeIn,    thinking,  disk,     1,     0.1,  4.5,  0.9,  {.look = {0, 0.5}, .heat = heat, .shake = shake}},
        {3.3,  linear,    thinking,  disk,     1,     0.1,  4.5,  0.9,  {.look = {0.4, 0.5}, .heat = heat, .shake = shake}},
        {3.85, easeOut,   done,      disk,     0,     0.1,  0.6,  0,    {.heat = heat / 2}},
        }, .hidingTime = 4.4};
    }

    case PetSceneKind::bloom:
        return {.x = 0, .depth = 54, .steps = {
        {0.45, easeOut,   done,      bloom,    0,     0.3,  0.35, 0.6},
        {0.95, easeOut,   done,      bloom,    1,     0.1,  2.4,  1,    {.face = 0.6}},
        {1.45, linear,    done,      bloom,    1.08,  0.1,  1.6,  0.9,  {.drop = 2, .face = 0.6}},
        {1.95, overshoot, done,      bloom,    0,     0.1,  1.2,  0.5},
        {2.45, easeInOut, done,      orb,      0,     0.1,  0.35, 0.2},
        }, .hidingTime = 2.9};

    case PetSceneKind::droop:
        return {.x = 0, .depth = 44, .steps = {
        {0.45, easeIn,    error,     droop,    0,     0.15, 0.35, 0,    {.heat = 0.8}},
        {1.1,  easeOut,   error,     droop,    1,     0.1,  0.12, 0,    {.drop = 3, .look = {0, 0.7}, .heat = 1}},
        {1.95, linear,    error,     droop,    1,     0.1,  0.12, 0,    {.drop = 4, .look = {0, 0.7}, .heat = 1}},
        {2.2,  easeInOut, idle,      droop,    0.7,   0.1,  2,    0,    {.drop = 2, .heat = 0.6, .shake = 2.6}},
        {2.55, overshoot, idle,      droop,    0,     0.1,  0.6,  0,    {.heat = 0.15}},
        {2.85, easeInOut, idle,      orb,      0,     0.1,  0.35, 0,    {.glances = true}},
        }, .hidingTime = 3.35};

    case PetSceneKind::knock:
        return {.x = 0, .depth = 40, .steps = {
        {0.45, easeOut,   waiting,   orb,      0,     0.18, 0.35, 0},
        {0.95, easeInOut, waiting,   ripple,   0,     0.1,  0.35, 0,    {.drop = 32, .size = 62}},
        {1.15, easeOut,   waiting,   ripple,   0.55,  0.1,  0.35, 0.5,  {.drop = 32, .size = 62}},
        {1.27, easeOut,   waiting,   ripple,   0.55,  0.1,  0.35, 0.5,  {.drop = 32, .size = 69}},
        {1.42, easeIn,    waiting,   ripple,   0.55,  0.1,  0.35, 0.5,  {.drop = 32, .size = 62}},
        {1.54, easeOut,   waiting,   ripple,   0.55,  0.1,  0.35, 0.5,  {.drop = 32, .size = 69}},
        {1.7,  easeIn,    waiting,   ripple,   0.55,  0.1,  0.35, 0.5,  {.drop = 32, .size = 62}},
        {2,    easeInOut, waiting,   ripple,   0.55,  0.1,  0.35, 0.5,  {.drop = 32, .size = 62, .glances = true}},
        {2.55, linear,    waiting,   ripple,   0.55,  0.1,  0.35, 0.5,  {.drop = 32, .size = 62, .glances = true}},
        {2.8,  easeInOut, waiting,   ripple,   0,     0.1,  0.35, 0,    {.drop = 32, .size = 62, .glances = true}},
        {3.25, easeIn,    waiting,   orb,      0,     0.1,  0.35, 0,    {.drop = -10}},
        }, .hidingTime = 3.55};

    case PetSceneKind::chime:
        return {.x = -20, .depth = 34, .steps = {
        {0.5,  easeOut,   speaking,  ripple,   0,     0.18, 0.35, 0},
        {0.85, easeInOut, speaking,  ripple,   1,     0.1,  1.4,  0.7,  {.sway = {2, 0.8}}},
        {2.5,  linear,    speaking,  ripple,   1,     0.1,  1.4,  0.7,  {.look = {0.3, 0}, .sway = {2, 0.8}}},
        {2.85, easeInOut, done,      ripple,   0,     0.1,  0.35, 0},
        }, .hidingTime = 3.3};

    case PetSceneKind::groove:
        return {.x = 24, .depth = 34, .steps = {
        {0.5,  easeOut,   done,      beat,     0,     0.18, 0.35, 0},
        {0.85, easeInOut, done,      beat,     1,     0.1,  1.6,  0.45, {.sway = {3, 1.5}, .bob = {4, 2}}},
        {3,    linear,    done,      beat,     1,     0.1,  1.6,  0.45, {.look = {-0.4, 0}, .sway = {3, 1.5}, .bob = {4, 2}}},
        {3.3,  easeInOut, done,      beat,     0,     0.1,  0.35, 0},
        }, .hidingTime = 3.75};

    case PetSceneKind::nap:
        return {.x = std::min(space.halfWidth - radius - 4, space.halfWidth / 2), .depth = radius + 6, .steps = {
        {0.8,  easeOut,   sleeping,  drip,     0,     0.2,  0.15, 0},
        {1.5,  easeInOut, sleeping,  drip,     1,     0.1,  0.12, 0,    {.sway = {1.2, 1.2}}},
        {8.6,  linear,    sleeping,  drip,     1,     0.1,  0.12, 0,    {.sway = {1.2, 1.2}}},
        {8.8,  easeOut,   listening, drip,     0.4,   0.1,  2.5,  0,    {.shake = 2.6, .sway = {1.2, 1.2}}},
        {9.2,  easeOut,   listening, drip,     0,     0.1,  1,    0,    {.drop = 6}},
        }, .hidingTime = 9.6};

    case PetSceneKind::leftBehind:
    case PetSceneKind::scan:
        break;
    }
    // clang-format on
    Q_UNREACHABLE();
}

} // namespace vebo
