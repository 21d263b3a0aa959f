namespace Tamberlyn.Engine;

/// <summary>Refills the buffers of streamed voices on its own thread, so that a slow frame doesn't make the music stutter.</summary>
sealed class StreamFeeder : IDisposable
{
    readonly List<StreamVoice> voices = [];
    readonly ManualResetEventSlim ended = new();
    Thread? thread;

    public void Add(StreamVoice voice)
    {
        lock (voices)
            voices.Add(voice);
        if (thread is not null)
            return;
        thread = new Thread(Run) { Name = "Music", IsBackground = true };
        thread.Start();
    }

    public void Dispose()
    {
        ended.Set();
        thread?.Join();
    }

    void Run()
    {
        while (!ended.Wait(50))
        {
            StreamVoice[] current;
            lock (voices)
                current = [.. voices];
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
