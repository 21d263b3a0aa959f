using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The ears: sounds with a place are heard from here. The one that was switched on last counts.</summary>
public sealed class AudioListener : Component
{
    static readonly List<AudioListener> listeners = [];

    /// <summary>Loudness of everything.</summary>
    public static float Volume { get; set; } = 1;

    /// <summary>The listener in use, or null.</summary>
    public static AudioListener? Current => listeners.Count > 0 ? listeners[^1] : null;

    protected override void OnEnable() => listeners.Add(this);

    protected override void OnDisable() => listeners.Remove(this);

    /// <summary>The way from the listener to a place, as the listener sees it: x right, y up, z ahead.</summary>
    internal static Vector3 WayTo(Vector3 place) =>
        Current is { } ears ? Vector3.Transform(place - ears.Transform.Position, Quaternion.Inverse(ears.Transform.Rotation)) : place;
}
