namespace Tamberlyn.Session;

/// <summary>The range of a remote call's number, of each number in an array, or of each component of a vector. The bounds are included.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class InRangeAttribute(double min, double max) : Attribute
{
    public double Min { get; } = min;

    public double Max { get; } = max;
}

/// <summary>The longest string, in characters, or array that a remote call accepts.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class MaxLengthAttribute(int length) : Attribute
{
    public int Length { get; } = length;
}

/// <summary>A struct that remote calls can carry. Calls with an invalid value are ignored.</summary>
public interface ICallArgument
{
    /// <summary>Whether every field is in its range. Floats are always finite.</summary>
    bool IsValid { get; }
}
