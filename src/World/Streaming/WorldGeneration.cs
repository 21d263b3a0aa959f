namespace Tamberlyn.World;

/// <summary>Keeps the world around the player generated, lit, meshed and shown, and applies every change of its blocks.</summary>
public static partial class WorldGeneration
{
    /// <summary>Limits the number of concurrent generation and lighting steps across all batches.</summary>
    public static SemaphoreSlim semaphore = new(GetSemaphoreCountByGraphics());

    public static int GetSemaphoreCountByGraphics() => Math.Min(Environment.ProcessorCount, WorldHost.View.Quality switch { 1 => 4, 2 => 8, _ => 2 });
}
