using Tamberlyn.Engine;

namespace Tamberlyn.SessionLoad;

/// <summary>How often a group of remote copies was updated, and in how many frames they moved at about their true speed.</summary>
sealed class UpdateStats
{
    double seconds;
    long poses, frames, smoothFrames;

    public void AddFrame(int newPoses, bool isSmooth)
    {
        seconds += Time.UnscaledDelta;
        poses += newPoses;
        frames++;
        smoothFrames += isSmooth ? 1 : 0;
    }

    public override string ToString() => $"{poses / seconds:F1} updates a second, within 30 % of the true speed in {smoothFrames / (double)frames:P0} of frames";
}
