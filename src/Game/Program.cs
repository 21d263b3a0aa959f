Console.WriteLine("Tamberlyn");
