using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>What makes sounds heard; without a sound card a silent one keeps the time.</summary>
interface ISoundDevice : IDisposable
{
    /// <summary>Begins to play a clip, or answers null when too many sound already.</summary>
    IVoice? Play(AudioClip clip, bool loop, in VoiceState state);
}

/// <summary>One sound that is being played.</summary>
interface IVoice
{
    /// <summary>It has come to its end or was stopped.</summary>
    bool IsDone { get; }

    /// <summary>Seconds from the start of the clip.</summary>
    float Time { get; set; }

    bool Loop { set; }

    bool IsPaused { set; }

    void Change(in VoiceState state);

    void Stop();
}

/// <summary>How loud, how fast, and from where as the listener hears it (x right, y up, z ahead; zero is everywhere).</summary>
readonly record struct VoiceState(float Volume, float Pitch, Vector3 Direction);
