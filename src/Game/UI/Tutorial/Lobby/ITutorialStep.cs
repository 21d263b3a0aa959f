namespace Tamberlyn.Game;

/// <summary>A section of the lobby tutorial, which reports to its main when it is done.</summary>
public interface ITutorialStep
{
    void SetTutorialMain(ITutorialMain main);

    void Open();

    void Close();
}
