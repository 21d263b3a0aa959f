namespace Tamberlyn.Common;

public static partial class ArrayUtil
{
    const int Side = 16;

    public static bool Contains<T>(T[] array, T item)
    {
        foreach (var element in array)
            if (element is null ? item is null : element.Equals(item))
                return true;
        return false;
    }

    /// <summary>Flattens a 16 × 16 × 16 grid to the index i * 256 + j * 16 + k.</summary>
    public static byte[] ConvertToOneDimensionalArray(byte[,,] grid)
    {
        var array = new byte[Side * Side * Side];
        ForRange3(0, Side, 0, Side, 0, Side, (i, j, k) => array[i * 256 + j * 16 + k] = grid[i, j, k]);
        return array;
    }

    public static byte[,,] ConvertToThreeDimensionalArray(byte[] array)
    {
        var grid = new byte[Side, Side, Side];
        ForRange3(0, Side, 0, Side, 0, Side, (i, j, k) => grid[i, j, k] = array[i * 256 + j * 16 + k]);
        return grid;
    }

    /// <summary>Calls the action for each i in [start, end).</summary>
    public static void ForRange(int start, int end, Action<int>? action)
    {
        if (action is null)
            return;
        for (var i = start; i < end; i++)
            action(i);
    }

    /// <summary>Nested loops over two ranges, with exclusive ends and y innermost.</summary>
    public static void ForRange2(int startX, int endX, int startY, int endY, Action<int, int>? action)
    {
        if (action is null)
            return;
        for (var x = startX; x < endX; x++)
            for (var y = startY; y < endY; y++)
                action(x, y);
    }

    /// <summary>Nested loops over three ranges, with exclusive ends and z innermost.</summary>
    public static void ForRange3(int startX, int endX, int startY, int endY, int startZ, int endZ, Action<int, int, int>? action)
    {
        if (action is null)
            return;
        for (var x = startX; x < endX; x++)
            for (var y = startY; y < endY; y++)
                for (var z = startZ; z < endZ; z++)
                    action(x, y, z);
    }
}
