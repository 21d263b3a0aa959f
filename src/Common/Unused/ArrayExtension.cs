namespace Tamberlyn.Common;

public static class ArrayExtension
{
    /// <summary>A copy of the elements [min, max).</summary>
    public static T[] Slice<T>(this T[] array, int min, int max) => array[min..max];

    /// <summary>Sets every element. Does nothing for a null array, and always returns true.</summary>
    public static bool TryFill<T>(this T[]? array, T value)
    {
        if (array is not null)
            Array.Fill(array, value);
        return true;
    }

    /// <summary>Calls the action on every element. Returns false for a null array.</summary>
    public static bool TryFor<T>(this T[]? array, Action<T> action)
    {
        if (array is null)
            return false;
        foreach (var element in array)
            action(element);
        return true;
    }
}
