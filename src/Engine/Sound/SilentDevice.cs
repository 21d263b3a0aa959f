namespace Tamberlyn.Engine;

/// <summary>Outputs nothing but tracks playback time, so code that waits for a sound to end works without an audio device.</summary>
sealed class SilentDevice : ISoundDevice
{
    public IVoice Play(AudioClip clip, bool loop, in VoiceState state) => new Voice(clip.LengthSeconds, loop, state.Pitch);

    public void Dispose() { }

    sealed class Voice(float length, bool loop, float pitch) : IVoice
    {
        double updatedAt = Engine.Time.NowExact;
        float time;
        bool isPaused;
        bool isStopped;

        public bool IsDone => isStopped || (!loop && Now >= length);

        public float Time
        {
            get => length > 0 && loop ? Now % length : Math.Min(Now, length);
            set => (time, updatedAt) = (value, Engine.Time.NowExact);
        }

        public bool Loop { set => loop = value; }

        public bool IsPaused { set { Time = Now; isPaused = value; } }

        float Now => isPaused ? time : time + (float)(Engine.Time.NowExact - updatedAt) * pitch;

        public void SetState(in VoiceState state)
        {
            if (state.Pitch == pitch)
                return;
            Time = Now;
            pitch = state.Pitch;
        }

        public void Stop() => isStopped = true;
    }
}
