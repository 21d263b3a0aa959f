using System.Numerics;

namespace Tamberlyn.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }

/// <summary>A finger on the screen in this frame.</summary>
/// <param name="Id">The lowest free number from 0; constant while the finger is down.</param>
/// <param name="Position">Pixels from the lower left.</param>
/// <param name="Delta">Movement since the last frame, in pixels.</param>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase);
