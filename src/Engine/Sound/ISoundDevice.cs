using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>An audio output backend.</summary>
interface ISoundDevice : IDisposable
{
    /// <summary>Starts playing a clip. Returns null if the voice limit is reached.</summary>
    IVoice? Play(AudioClip clip, bool loop, in VoiceState state);

    /// <summary>The number of voices that are neither finished nor stopped.</summary>
    int CountVoices();
}

/// <summary>One playing instance of a clip.</summary>
interface IVoice
{
    /// <summary>True once it has finished or been stopped.</summary>
    bool IsDone { get; }

    /// <summary>The playback position, in seconds.</summary>
    float Time { get; set; }

    bool Loop { set; }

    bool IsPaused { set; }

    void SetState(in VoiceState state);

    void Stop();
}

/// <summary>Playback parameters. The direction is in the audio listener's space (x right, y up, z forward); zero means non-directional.</summary>
readonly record struct VoiceState(float Volume, float Pitch, Vector3 Direction);
