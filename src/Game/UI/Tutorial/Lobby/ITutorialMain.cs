namespace Tamberlyn.Game;

/// <summary>Runs a list of <see cref="ITutorialStep"/>s.</summary>
public interface ITutorialMain
{
    void OnStepCompleted();
}
