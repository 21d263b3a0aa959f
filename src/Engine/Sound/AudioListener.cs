using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The position and rotation from which 3D sounds are heard. The most recently enabled audio listener is used.</summary>
public sealed class AudioListener : Component
{
    static readonly List<AudioListener> listeners = [];

    /// <summary>The master volume.</summary>
    public static float Volume { get; set; } = 1;

    /// <summary>The listener in use, or null.</summary>
    public static AudioListener? Current => listeners.Count > 0 ? listeners[^1] : null;

    protected override void OnEnable() => listeners.Add(this);

    protected override void OnDisable() => listeners.Remove(this);

    /// <summary>Converts a world position to the audio listener's space: x right, y up, z forward.</summary>
    internal static Vector3 ToListenerSpace(Vector3 position) =>
        Current is { } listener ? Vector3.Transform(position - listener.Transform.Position, Quaternion.Inverse(listener.Transform.Rotation)) : position;
}
