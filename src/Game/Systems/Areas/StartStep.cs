namespace Tamberlyn.Game;

/// <param name="Name">Shown in the log and in crash reports.</param>
/// <param name="IsRequired">A failure stops the start-up. Other steps are logged and skipped when they fail.</param>
public sealed record StartStep(StartOrder Order, string Name, Action Run, bool IsRequired = true);
