namespace Tamberlyn.Game;

/// <summary>An entry of the screen registry.</summary>
/// <param name="Name">The argument of <c>--screen</c>.</param>
/// <param name="Open">Shows the screen with sample data on the given canvas, without a world or a player.</param>
public sealed record ScreenSample(string Name, Action<Transform> Open);
