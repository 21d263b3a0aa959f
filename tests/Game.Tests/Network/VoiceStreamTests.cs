/*
 * Tests the playback side of voice chat in two layers. The jitter buffer is fed numbered frames
 * whose payload is their own number, so the output shows which frame was played and when one was
 * missing. The voice stream on top is fed encoded packets and judged by the loudness of what it
 * reads out.
 */
namespace Tamberlyn.Game.Tests.Network;

public class VoiceStreamTests
{
    /// <summary>A number adds that frame and "." takes one. In the output, "?" is a frame to conceal.</summary>
    [Theory]
    [InlineData("0 . 1 2 . 3 . . . . . .", "? ? 0 1 2 3 ? ?")]
    [InlineData("1 0 3 2 2 . . . .", "0 1 2 3")]
    [InlineData("0 1 3 4 . . . 2 . .", "0 1 ? 3 4")]
    [InlineData("65534 0 65535 1 . . . .", "65534 65535 0 1")]
    [InlineData("0 1 2 3 . . . . . 2 4 . 5 6 7 8 .", "0 1 2 3 ? ? 4")]
    [InlineData("0 1 2 3 . 4 5 6 33 34 . .", "0 3 4")]
    [InlineData("0 1 2 3 . 40000 40001 40002 40003 .", "0 40000")]
    [InlineData("7 . . . . . . . . . . . . . . . . .", "? ? ? ? ? ? ? ? ? ? ? ? ? ? ? ? 7")]
    public void The_jitter_buffer_orders_frames_conceals_gaps_and_bounds_the_delay(string steps, string expected)
    {
        var buffer = new JitterBuffer();
        var output = new List<string>();
        // Each "." gives exactly one output, so the expected text has as many entries as there are
        // dots. In "0 1 3 4 . . . 2 . ." the third take conceals the missing 2, which then arrives
        // too late and is dropped. In "65534 0 65535 1" the order holds across the wrap of the
        // 16-bit number.
        foreach (var step in steps.Split(' '))
            if (ushort.TryParse(step, out var sequence))
                buffer.Add(sequence, BitConverter.GetBytes(sequence));
            else
                output.Add(buffer.Take() is { IsEmpty: false } frame ? $"{BitConverter.ToUInt16(frame)}" : "?");
        Assert.Equal(expected, string.Join(' ', output));
    }

    [Fact]
    public void The_delay_grows_until_bursts_play_without_gaps_and_shrinks_in_pauses()
    {
        var buffer = new JitterBuffer();
        var (sequence, skipped) = (0, 0);
        // The first run may have gaps while the delay adapts to the bursts. Only the second must
        // be free of them.
        Play(seconds: 4, isEven: false);
        Assert.Equal(0, Play(seconds: 4, isEven: false));

        // Every fourth frame is quiet now. Those that are skipped shorten the delay.
        skipped = 0;
        Play(seconds: 20, isEven: true);
        Assert.InRange(skipped, 8, 16);
        Assert.Equal(0, Play(seconds: 4, isEven: true));

        int Play(int seconds, bool isEven)
        {
            var gaps = 0;
            for (var i = 0; i < seconds * 50; i++)
            {
                // Bursts bring 12 frames and then 4 in 16 rounds, one per round on average, so
                // gaps come from uneven arrival and not from a shortage.
                for (var arriving = isEven ? 1 : (i % 16) switch { 0 => 12, 4 => 4, _ => 0 }; arriving > 0; arriving--)
                    buffer.Add((ushort)sequence, BitConverter.GetBytes(sequence++));
                // A successful skip takes another frame in the same round, which uses up the
                // waiting frames faster than they arrive. The count is always above zero here and
                // only rides along in the condition.
                do
                {
                    var frame = buffer.Take();
                    gaps += frame.IsEmpty ? 1 : 0;
                    buffer.IsQuiet = isEven && !frame.IsEmpty && frame[0] % 4 == 0;
                }
                while (buffer.TrySkip() && ++skipped > 0);
            }
            return gaps;
        }
    }

    [Fact]
    public void A_stream_survives_garbage_and_then_plays_a_tone_without_gaps_despite_loss()
    {
        var (stream, random, output) = (new VoiceStream(), new Random(1), new short[VoiceFormat.FrameSize]);
        var packet = new byte[Session.Runner.MaxVoiceFrameBytes];
        ushort sequence = 0;
        // Random bytes of random length, sometimes none, must neither throw nor leave the decoder
        // unable to play the tone that follows under continuing numbers.
        while (sequence < 1000)
        {
            random.NextBytes(packet);
            stream.Add(sequence++, packet.AsSpan(0, random.Next(packet.Length)));
            stream.Read(output);
        }
        var encoder = VoiceFormat.CreateEncoder();
        var tone = Enumerable.Range(0, output.Length).Select(static i => (short)(8000 * Math.Sin(i * Math.Tau * 400 / VoiceFormat.SampleRate))).ToArray();
        for (var i = 0; i < 100; i++, sequence++)
        {
            var length = encoder.Encode(tone, tone.Length, packet, packet.Length);
            // One packet in twenty is left out, but its number is still used up, so the stream can
            // notice the loss.
            if (i % 20 != 19)
                stream.Add(sequence, packet.AsSpan(0, length));
            stream.Read(output);
            // The first 41 rounds are left for recovery. The losses at 59, 79 and 99 fall into the
            // checked part and must be concealed with audible sound.
            if (i > 40)
                Assert.InRange(VoiceFormat.GetLevel(output) / VoiceFormat.GetLevel(tone), 0.1, 1.5);
        }
    }
}
