namespace Tamberlyn.Engine;

/// <summary>Outputs nothing but tracks playback time, so code that waits for a sound to end works without an audio device.</summary>
sealed class SilentDevice : ISoundDevice
{
    readonly List<IVoice> voices = [];

    public IVoice Play(AudioClip clip, bool loop, in VoiceState state)
    {
        _ = CountVoices();
        voices.Add(clip.IsLive ? new LiveVoice(clip) : new Voice(clip.LengthSeconds, loop, state.Pitch));
        return voices[^1];
    }

    public int CountVoices()
    {
        voices.RemoveAll(static voice => voice.IsDone);
        return voices.Count;
    }

    public void Dispose() { }

    /// <summary>Consumes a live clip in real time, as a device would. It is driven by the source's state update in every frame.</summary>
    sealed class LiveVoice(AudioClip clip) : IVoice
    {
        /// <summary>After a stall, at most this much is read to catch up.</summary>
        const double MaxBacklogSeconds = 0.2;

        readonly SampleReader reader = clip.Open();
        readonly short[] block = new short[clip.StreamBlockSize];
        double nextBlockTime = Engine.Time.RealTimeSeconds;

        public bool IsDone { get; private set; }

        public float Time { get; set; }

        public bool Loop { set { } }

        public bool IsPaused { private get; set; }

        public void SetState(in VoiceState state)
        {
            var (now, blockSeconds) = (Engine.Time.RealTimeSeconds, (float)block.Length / clip.SampleRate);
            for (nextBlockTime = Math.Max(nextBlockTime, now - MaxBacklogSeconds); !IsPaused && nextBlockTime <= now; nextBlockTime += blockSeconds)
            {
                reader.Read(block);
                Time += blockSeconds;
            }
        }

        public void Stop() => IsDone = true;
    }

    sealed class Voice(float length, bool loop, float pitch) : IVoice
    {
        double updatedAt = Engine.Time.UnscaledNowExact;
        float time;
        bool isPaused;
        bool isStopped;

        public bool IsDone => isStopped || (!loop && Now >= length);

        public float Time
        {
            get => length > 0 && loop ? Now % length : Math.Min(Now, length);
            set => (time, updatedAt) = (value, Engine.Time.UnscaledNowExact);
        }

        public bool Loop { set => loop = value; }

        public bool IsPaused { set { Time = Now; isPaused = value; } }

        float Now => isPaused ? time : time + (float)(Engine.Time.UnscaledNowExact - updatedAt) * pitch;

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
