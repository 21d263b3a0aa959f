/*
 * Plays a clip through a short queue of buffers instead of one big one. Begin only registers the
 * voice; the feeder's thread then calls Feed again and again, which frees played buffers, decodes
 * new blocks and starts the source. The locker keeps Feed apart from seeking, pausing and stopping
 * on other threads. The voice ends through Stop, or when Feed finds nothing left to play.
 */
using Silk.NET.OpenAL;

namespace Tamberlyn.Engine;

/// <summary>Streams a long or live clip, reading one block at a time on the feeder's thread.</summary>
sealed unsafe class StreamVoice(OpenAlDevice device, uint source, AudioClip clip, StreamFeeder feeder) : OpenAlVoice(device, source, clip.Gain)
{
    const int BufferCount = 4;
    readonly OpenAlDevice device = device;
    readonly Lock locker = new();
    readonly SampleReader reader = clip.Open();
    readonly short[] decodeBuffer = new short[clip.StreamBlockSize];
    readonly Queue<uint> queued = new();
    bool loop;
    /// <summary>
    /// Volatile, because IsDone reads it without the lock.
    /// </summary>
    volatile bool isStopped;
    bool isPaused;
    bool isFullyDecoded;
    /// <summary>
    /// The time of the buffers already taken off the queue. The source's own offset only covers
    /// those still in it.
    /// </summary>
    float playedSeconds;

    public override bool IsDone => isStopped;

    public override bool Loop { set => loop = value; }

    public override float Time
    {
        get
        {
            // A looping clip of 60 seconds that has played for 130 is at 10.
            lock (locker)
                return isStopped ? 0 : clip.LengthSeconds > 0 ? (playedSeconds + base.Time) % clip.LengthSeconds : 0;
        }
        set
        {
            lock (locker)
            {
                if (isStopped)
                    return;
                // Stopping a playing or paused source marks its queued buffers as played, so the
                // next call can remove them. That call also adds to playedSeconds, which is why it
                // is set afterwards.
                Al.SourceStop(Source);
                FreePlayedBuffers();
                reader.Seek(value);
                playedSeconds = value;
                isFullyDecoded = false;
                Refill();
            }
        }
    }

    public override bool IsPaused
    {
        set
        {
            lock (locker)
            {
                // Remembered for Refill, which would otherwise take the paused source for one that
                // ran dry and restart it.
                isPaused = value;
                base.IsPaused = value;
            }
        }
    }

    public override void Begin(AudioClip clip, bool loop)
    {
        this.loop = loop;
        // Looping in OpenAL would repeat the queued blocks, so Refill rewinds the reader instead.
        // A reused source may still have it on.
        Al.SetSourceProperty(Source, SourceBoolean.Looping, false);
        feeder.Add(this);
    }

    public override void Stop()
    {
        lock (locker)
        {
            if (isStopped)
                return;
            Al.SourceStop(Source);
            FreePlayedBuffers();
            reader.Dispose();
            // Set last: once the voice is done, the source may be reused for another sound.
            isStopped = true;
        }
    }

    /// <summary>Frees the played buffers and queues new ones. Returns false once the sound has ended.</summary>
    public bool Feed()
    {
        lock (locker)
        {
            if (isStopped)
                return false;
            FreePlayedBuffers();
            Refill();
            // With everything decoded, the voice lives on until its last buffer has played.
            if (queued.Count > 0)
                return true;
        }
        Stop();
        return false;
    }

    void Refill()
    {
        while (!isFullyDecoded && queued.Count < BufferCount)
        {
            var count = reader.Read(decodeBuffer);
            // Rewinds only once: a clip without samples gives 0 again and ends, rather than
            // looping here forever.
            if (count == 0 && loop)
            {
                reader.Seek(0);
                count = reader.Read(decodeBuffer);
            }
            if (count == 0)
            {
                isFullyDecoded = true;
                break;
            }
            var buffer = Al.GenBuffer();
            device.UploadSamples(buffer, decodeBuffer.AsSpan(0, count), clip.Channels, clip.SampleRate);
            Al.SourceQueueBuffers(Source, 1, &buffer);
            queued.Enqueue(buffer);
        }
        // The source stops on a buffer underrun and must be restarted.
        if (!isPaused && queued.Count > 0 && State != SourceState.Playing)
            Al.SourcePlay(Source);
    }

    void FreePlayedBuffers()
    {
        Al.GetSourceProperty(Source, GetSourceInteger.BuffersProcessed, out var count);
        for (; count > 0 && queued.TryDequeue(out var buffer); count--)
        {
            Al.SourceUnqueueBuffers(Source, 1, &buffer);
            Al.DeleteBuffer(buffer);
            playedSeconds += (float)decodeBuffer.Length / (clip.SampleRate * clip.Channels);
        }
    }
}
