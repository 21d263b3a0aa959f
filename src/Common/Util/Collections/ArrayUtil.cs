namespace Tamberlyn.Common;

public static partial class ArrayUtil
{
    /// <summary>The array must not be empty.</summary>
    public static T GetRandomElement<T>(T[] array) => array[Random.Shared.Next(array.Length)];
}
