/*
 * Pulls samples from a callback on demand, without a position or an end of its own.
 */
namespace Tamberlyn.Engine;

/// <summary>Endless mono audio that a callback produces while it plays.</summary>
sealed class LiveReader(Action<Span<short>> fill, int sampleRate) : SampleReader
{
    public override int Channels => 1;

    public override int SampleRate => sampleRate;

    public override float LengthSeconds => float.PositiveInfinity;

    public override int Read(Span<short> target)
    {
        fill(target);
        // The whole target counts as filled, since 0 would mean the end.
        return target.Length;
    }

    public override void Seek(float time) { }

    public override void Dispose() { }
}
