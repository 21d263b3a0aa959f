using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>What a finger did in this frame.</summary>
public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }

/// <summary>A finger on the screen in this frame.</summary>
/// <param name="Id">Stays the same while the finger is down; the lowest free number from 0.</param>
/// <param name="Position">Pixels from the lower left.</param>
/// <param name="Delta">The way since the last frame.</param>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase);
