namespace Tamberlyn.Session;

/// <summary>Four numbers that tell the receiver of a reliable block what it is.</summary>
public readonly record struct ReliableKey(int A, int B, int C, int D);
