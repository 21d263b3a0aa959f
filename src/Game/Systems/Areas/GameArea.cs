namespace Tamberlyn.Game;

/// <summary>
/// The start-up wiring of one area of the game, such as blocks or the player. The subclass lives in the area's folder and is listed in
/// <c>GameStart.Areas</c>.
/// </summary>
public abstract class GameArea
{
    /// <summary>Steps that run once in the loading scene, sorted by <see cref="StartOrder"/> together with those of the other areas.</summary>
    public virtual IEnumerable<StartStep> StartSteps => [];

    /// <summary>The area's screens with sample data, for <c>--screen</c>, the contact sheet and the layout test.</summary>
    public virtual IEnumerable<ScreenSample> Screens => [];

    /// <summary>Registers asset loaders and templates. Also runs for the content check, without a window or scenes.</summary>
    public virtual void RegisterContent() { }

    public virtual void RegisterScenes() { }

    /// <summary>Runs once before the first scene loads, whichever scene that is.</summary>
    public virtual void Initialize() { }

    /// <summary>Adds to <see cref="DriveCommands"/> and <see cref="DriveValues"/>. Runs once per process, before any content is loaded.</summary>
    public virtual void RegisterDriveCommands() { }

    /// <summary>Adds the area's objects to a world scene that is being built.</summary>
    public virtual void BuildWorldScene() { }
}
