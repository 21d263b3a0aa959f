using System.Diagnostics;

namespace Tamberlyn.SoundMaker;

/// <summary>Packs long sounds with oggenc (Debian: vorbis-tools). Only this tool needs it, never the game or its build.</summary>
static class OggFile
{
    public static void Write(string path, IReadOnlyList<Signal> channels, bool loops, double quality)
    {
        string plain = Path.ChangeExtension(path, ".wav");
        WavFile.Write(plain, channels, loops);
        try
        {
            // A fixed serial number keeps the file the same from run to run.
            string[] arguments = ["--quiet", "--serial", "1", "--quality", quality.ToString("0.0"), "--output", path, plain];
            using Process packer = Process.Start("oggenc", arguments);
            packer.WaitForExit();
            if (packer.ExitCode != 0)
                throw new IOException($"oggenc ended with code {packer.ExitCode} for {path}");
        }
        finally
        {
            File.Delete(plain);
        }
    }
}
