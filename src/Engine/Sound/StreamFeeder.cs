namespace Tamberlyn.Engine;

/// <summary>Refills the buffers of streamed voices on its own thread, so that a slow frame doesn't make the music stutter.</summary>
sealed class StreamFeeder : IDisposable
{
    /// <summary>Shorter than the blocks of live clips, which are small for low latency.</summary>
    const int IntervalMilliseconds = 10;

    readonly List<StreamVoice> voices = [];
    readonly ManualResetEventSlim ended = new();
    Thread? thread;

    public void Add(StreamVoice voice)
    {
        lock (voices)
            voices.Add(voice);
        if (thread is not null)
            return;
        thread = new Thread(Run) { Name = "Audio streams", IsBackground = true };
        thread.Start();
    }

    public void Dispose()
    {
        ended.Set();
        thread?.Join();
    }

    void Run()
    {
        var current = new List<StreamVoice>();
        while (!ended.Wait(IntervalMilliseconds))
        {
            current.Clear();
            lock (voices)
                current.AddRange(voices);
            foreach (var voice in current)
                if (!Feed(voice))
                    lock (voices)
                        voices.Remove(voice);
        }
    }

    static bool Feed(StreamVoice voice)
    {
        try
        {
            return voice.Feed();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            voice.Stop();
            return false;
        }
    }
}
