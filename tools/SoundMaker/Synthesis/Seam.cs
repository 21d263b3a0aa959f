namespace Tamberlyn.SoundMaker;

/// <summary>Chooses where a loop begins. Packing blurs the ends of a file a little, so they should lie where least is heard.</summary>
static class Seam
{
    public static Signal[] Settle(Signal[] channels)
    {
        int length = channels[0].Samples.Length, window = Signal.Rate / 50;
        double Energy(int at) => channels.Sum(c => (double)c.Samples[at % length] * c.Samples[at % length]);

        double sum = Enumerable.Range(0, window).Sum(Energy), least = sum;
        int quietest = 0;
        for (int i = 1; i < length; i++)
        {
            sum += Energy(i + window - 1) - Energy(i - 1);
            if (sum < least)
                (least, quietest) = (sum, i);
        }

        int middle = quietest + window / 2;
        int start = Enumerable.Range(middle - window / 4, window / 2).MinBy(Energy) % length;
        foreach (Signal channel in channels)
            channel.Samples = [.. channel.Samples[start..], .. channel.Samples[..start]];
        return channels;
    }
}
