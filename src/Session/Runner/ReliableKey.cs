namespace Tamberlyn.Session;

/// <summary>A caller-defined tag that identifies the data sent with <see cref="Runner.SendReliable"/>. <paramref name="D"/> is the kind; the other parts are free.</summary>
public readonly record struct ReliableKey(int A, int B, int C, int D);
